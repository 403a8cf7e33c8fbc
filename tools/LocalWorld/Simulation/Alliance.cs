namespace Velmora.LocalWorld.Simulation;

public sealed class Alliance
{
    public int Id { get; set; }
    public string Name { get; set; } = "";
    public string Tag { get; set; } = "";
    public int LeaderId { get; set; }
}
