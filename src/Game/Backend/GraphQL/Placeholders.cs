namespace Velmora.Game.Backend.GraphQL;

/// <summary>Empty rows that stand in while a page is loading.</summary>
public static class Placeholders
{
    public static List<T?> Make<T>(int count) where T : class, new()
    {
        var list = new List<T?>(count);
        for (var made = 0; made < count; made++)
            list.Add(new T());
        return list;
    }
}
