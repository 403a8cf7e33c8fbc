namespace Velmora.ContractGenerator;

/// <summary>Collects the mistakes of all files, so that one build shows them all.</summary>
public sealed class Faults
{
    private readonly List<ContractException> found = [];

    public IReadOnlyList<ContractException> Found => found;

    /// <summary>Does one step; a mistake in it doesn't keep the others from being looked at.</summary>
    public void Try(Action step)
    {
        try
        {
            step();
        }
        catch (ContractException fault)
        {
            found.Add(fault);
        }
    }
}
