using RADadedudev;
using Velmora.Engine;

namespace DODezade.UIComponents;

/// <summary>Shows what counts in a text field as soon as the player has left it: he may have typed more than was taken.</summary>
public sealed class InputFieldHelper : Behaviour
{
    private TextField? field;

    /// <summary>What the field stands for; none: it stays as it was typed.</summary>
    [Stored] public string? valueToEnforce { get; set; }

    public void EnforceOnEditEnd()
    {
        // The view model may still be told of the last change.
        if (valueToEnforce is not null)
            GameHelper.PleaseCallNextFrame(Enforce);
    }

    protected override void OnEnabled()
    {
        field = Node.GetInChildren<TextField>(includeInactive: true).FirstOrDefault();
        field?.EditEnded += OnEditEnded;
    }

    protected override void OnDisabled() => field?.EditEnded -= OnEditEnded;

    private void OnEditEnded(string text) => EnforceOnEditEnd();

    private void Enforce()
    {
        if (EngineObject.IsMissing(field) || field.IsEditing || valueToEnforce is null)
            return;
        field.Text = valueToEnforce;
        // An emptied number returns to what counted before the edit: from now on, that is this one.
        foreach (var binding in Node.GetAll<ComponentPropertyBinding>())
        {
            if (binding.twoWayBinding.Length > 0)
                binding.CallUpdateTarget();
        }
    }
}
