namespace DODezade.Interfaces;

/// <summary>Can be asked again for the fields of one query variant.</summary>
public interface IBackendUpdateable
{
    void Update(int queryType);
}
