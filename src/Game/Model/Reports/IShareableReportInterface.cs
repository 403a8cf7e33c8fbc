namespace DODezade.Generated.GraphQL;

/// <summary>A report that a player can link in a message; whoever has the key can read it.</summary>
public interface IShareableReportInterface
{
    string? AuthKey { get; }

    int Id { get; }
}

public class ShareableReportInterface;

public class InjectableShareableReportInterface : InjectableViewModel
{
    [ObservableValue, InjectableValue(hasToBeSet = false)]
    public ShareableReportInterface? shareableReportInterface { get; set => SetObject(ref field, value); }
}
