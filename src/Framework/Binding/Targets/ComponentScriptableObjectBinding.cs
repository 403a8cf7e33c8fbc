using Velmora.Engine;

namespace RADadedudev;

/// <summary>Writes one of several assets; a number without one changes nothing.</summary>
public sealed class ComponentScriptableObjectBinding : ComponentObjectBinding
{
    [Stored] public object[] availableSOs { get; set; } = [];

    protected override void UpdateTargetWithIndex(int index)
    {
        if ((uint)index < (uint)availableSOs.Length)
            binding!.Write(availableSOs[index]);
    }
}
