namespace Velmora.ContractGenerator;

/// <summary>A mistake in a contract file: where it is, and what to do about it.</summary>
public sealed class ContractException(Place place, string message) : Exception(message)
{
    /// <summary>In the form that the build shows as an error of that file.</summary>
    public override string ToString() => $"{place.File}({place.Line},{place.Column}): error CONTRACT: {Message}";
}
