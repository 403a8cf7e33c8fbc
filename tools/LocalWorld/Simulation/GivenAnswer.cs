namespace Velmora.LocalWorld.Simulation;

/// <summary>What a player was told when he gave an order, by the order's own number.</summary>
public sealed record GivenAnswer(int PlayerId, string Number, long At, int Status, string Text);
