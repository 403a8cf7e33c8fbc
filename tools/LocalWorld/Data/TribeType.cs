namespace Velmora.LocalWorld.Data;

/// <summary>What a tribe is known for, besides its units.</summary>
public sealed record TribeType(int Id, int MerchantSpeed, int MerchantLoad, double WallHardness);
