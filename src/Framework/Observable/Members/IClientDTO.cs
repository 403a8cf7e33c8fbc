namespace RADadedudev.Shared;

/// <summary>A record that knows the id of the object it describes.</summary>
public interface IClientDTO
{
    string GetId();
}
