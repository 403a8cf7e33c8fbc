/*
 * Works out the unit's number from idString with each answer from the server, handing the number
 * held so far along with it.
 */
using Velmora.Rules;

namespace DODezade.Generated.GraphQL;

public partial class ResearchedUnit
{
    /// <summary>The unit's number within its tribe.</summary>
    [ObservableValue] public int id { get; private set => Set(ref field, value); }

    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        id = Units.Number(idString, id);
    }
}
