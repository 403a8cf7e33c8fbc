/*
 * Keeps the polling manager's registrations in step with what the marked members hold. OnCreated
 * finds these members by reflection, OnEnabled observes them and registers their objects, and
 * OnDisabled withdraws everything. Each change of a member runs UpdatePolledObjects, which
 * compares the objects wanted now with currentlyPolled, adds what is new and withdraws what is
 * over. Setup has to come before the start, which throws otherwise.
 */
using System.Reflection;
using DODezade.Utilities;
using RADadedudev.GraphQL;

namespace DODezade.UIComponents.Windows;

/// <summary>
/// A view model whose marked members hold objects that change on the server without a word. While it is enabled they are
/// fetched again at their intervals; the registrations follow the members.
/// </summary>
public abstract class ViewModelWithPolling : VDMViewModel
{
    /// <summary>
    /// Shared by all instances, so that reflection runs once for each concrete type and not for
    /// each page.
    /// </summary>
    private static readonly Dictionary<Type, MarkedMember[]> MarkedMembers = Findings.Table<Type, MarkedMember[]>();

    /// <summary>
    /// Object, then query, then the interval it was registered with, which is needed again to
    /// remove it. Objects are told apart by reference, so two with equal content are polled
    /// separately.
    /// </summary>
    private readonly Dictionary<IGraphQLFetchable, Dictionary<int, float>> currentlyPolled = new(ReferenceEqualityComparer.Instance);
    private IGraphQLDataPollingManager? pollingManager;
    private MarkedMember[]? markedMembers;

    private sealed record MarkedMember(string Name, PollForUpdates Wish, Func<object, object?> Get);

    public void SetupPollingForThisViewModel(IGraphQLDataPollingManager pollingManagerInstance)
    {
        ArgumentNullException.ThrowIfNull(pollingManagerInstance);
        pollingManager = pollingManagerInstance;
        if (!MarkedMembers.TryGetValue(GetType(), out markedMembers))
            MarkedMembers.Add(GetType(), markedMembers = FindMarkedMembers(GetType()));
    }

    public void StartPollingOnFieldsWithAttribute()
    {
        if (markedMembers is null)
            throw new InvalidOperationException("The internal collections were not initialised! SetupPollingForThisViewModel needs to be called on this object first.");
        foreach (var member in markedMembers)
            ObservePropertyByName(member.Name, UpdatePolledObjects);
        // Observers hear only of later changes; what the members hold already is registered here.
        UpdatePolledObjects();
    }

    public void UpdatePolledObjects()
    {
        // A hidden window may be filled before it is shown; what nobody sees is not fetched again.
        if (!IsRunning)
            return;

        var wanted = new HashSet<(IGraphQLFetchable, int)>();
        foreach (var member in markedMembers!)
        {
            // An empty member adds nothing to wanted, so the object it held before is withdrawn
            // below.
            if (member.Get(this) is not IGraphQLFetchable serverObject)
                continue;
            wanted.Add((serverObject, member.Wish.QueryToUse));
            if (!currentlyPolled.TryGetValue(serverObject, out var queries))
                currentlyPolled.Add(serverObject, queries = []);
            // If two members hold the same object with the same query, it is registered once, with
            // the interval of the member that comes first.
            if (queries.TryAdd(member.Wish.QueryToUse, member.Wish.PollingInterval))
                pollingManager!.AddToPolling(serverObject, member.Wish.PollingInterval, member.Wish.QueryToUse);
        }

        // When a member has gone from object A to B, B was added above and A goes here, unless
        // another member still holds A with that query.
        Withdraw(registration => !wanted.Contains(registration));
    }

    public void PausePollingOnFieldsWithAttribute() => Withdraw(static _ => true);

    protected override void OnCreated()
    {
        base.OnCreated();
        SetupPollingForThisViewModel(GraphQLDataPollingManagerForLocalPolling.Instance);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        StartPollingOnFieldsWithAttribute();
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        // Needed because UpdatePolledObjects does nothing once the view model is not running. It
        // also empties currentlyPolled, so the next enabling registers everything anew.
        PausePollingOnFieldsWithAttribute();
    }

    private void Withdraw(Predicate<(IGraphQLFetchable, int)> isOver)
    {
        // Copies are walked here and below, because entries are removed on the way.
        foreach (var (serverObject, queries) in currentlyPolled.ToArray())
        {
            foreach (var (query, interval) in queries.ToArray())
            {
                if (!isOver((serverObject, query)))
                    continue;
                pollingManager!.RemoveFromPolling(serverObject, interval, query);
                queries.Remove(query);
            }

            // An entry without queries would keep the object referenced for nothing.
            if (queries.Count == 0)
                currentlyPolled.Remove(serverObject);
        }
    }

    /// <summary>
    /// Reflection does not return the private members of base classes, so a mark on one of those is
    /// not found for a derived type.
    /// </summary>
    private static MarkedMember[] FindMarkedMembers(Type type)
    {
        var found = new List<MarkedMember>();
        const BindingFlags all = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;
        foreach (var member in type.GetFields(all).Concat<MemberInfo>(type.GetProperties(all)))
        {
            if (member.GetCustomAttribute<PollForUpdates>() is not { } wish)
                continue;
            var (memberType, get) = member is PropertyInfo property
                ? (property.PropertyType, property.GetValue)
                : (((FieldInfo)member).FieldType, (Func<object, object?>)((FieldInfo)member).GetValue);
            // The declared type is checked, not the value, so a misplaced mark fails at setup even
            // while the member is null.
            if (!typeof(IGraphQLFetchable).IsAssignableFrom(memberType))
                throw new InvalidOperationException($"Wrong attribute usage on field {member.Name}! PollForUpdates attribute can be used only with fields of type that inherit IGraphQLFetchable!");
            // The field behind an observable property is called like it, after an underline.
            found.Add(new(member is FieldInfo ? member.Name[1..] : member.Name, wish, get));
        }

        return [.. found];
    }

    /// <summary>Fetches what the member holds again, with this variant of its class's queries.</summary>
    [AttributeUsage(AttributeTargets.Property | AttributeTargets.Field)]
    public sealed class PollForUpdates(float pollingInterval, int queryType) : Attribute
    {
        /// <summary>In seconds, at least 1.</summary>
        public float PollingInterval { get; } = pollingInterval;

        public int QueryToUse { get; } = queryType;
    }
}
