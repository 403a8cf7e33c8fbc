namespace DODezade.Generated.GraphQL;

public partial class BanInfo
{
    /// <summary>Stays as it was when an answer names no type.</summary>
    [ObservableValue] public TypeTranslation typeTranslationEnum { get; set => Set(ref field, value); }

    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        if (type is { } number)
            typeTranslationEnum = (TypeTranslation)number;
    }
}
