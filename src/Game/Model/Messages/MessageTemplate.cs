namespace DODezade.Generated.GraphQL;

public partial class MessageTemplate
{
    [ObservableValue] public string subjectDecoded { get; set => Set(ref field, value); } = "";

    /// <summary>To go on writing, so nothing is taken out of it.</summary>
    [ObservableValue] public string messageDecoded { get; set => Set(ref field, value); } = "";

    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        subjectDecoded = subject.DecodeBrowserLine();
        messageDecoded = message.DecodeBrowserHtmlString();
    }
}
