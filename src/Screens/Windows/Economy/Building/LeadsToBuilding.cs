using DODezade.UIComponents.Windows;
using Velmora.Framework;
using TypeId = DODezade.Generated.GraphQL.Building.TypeId;

namespace Velmora.Screens.Windows;

/// <summary>Lets a sign of a building lead to where it grows or can be built: <c>LeadsToBuilding.type="{needed/absoluteBuildingTypeId}"</c>.</summary>
public sealed class LeadsToBuilding : Behaviour
{
    public int Type { get; set; }

    protected override void OnEnabled() => Sibling<IClickable>().Clicked += GoThere;

    protected override void OnDisabled()
    {
        if (TrySibling<IClickable>(out var control))
            control.Clicked -= GoThere;
    }

    private void GoThere() => BuildingWay.GoTo((TypeId)Type)?.SetWindowTab(0);
}
