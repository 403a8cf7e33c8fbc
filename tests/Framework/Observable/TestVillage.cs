/*
 * Gives the tests a small server object whose setters tell of changes through Set, and a DTO that
 * FillWithDTO pairs with it by name, Id with id, so a renamed property must be renamed in both.
 */
using RADadedudev;

namespace Velmora.Tests.Framework.Observable;

/// <summary>A server object as the game has them.</summary>
public class TestVillage : ServerObject
{
    [ObservableValue] public int id { get; set => Set(ref field, value); }

    [ObservableValue] public string? name { get; set => Set(ref field, value); }

    [ObservableValue] public float share { get; set => Set(ref field, value); }

    [ObservableValue] public ObservableList<int>? fields { get; set => Set(ref field, value); }

    [ObservableValue] public TestVillage? capital { get; set => Set(ref field, value); }
}

public sealed class TestVillageDTO
{
    public int Id { get; set; }

    public string? Name { get; set; }

    public List<int>? Fields { get; set; }

    public TestVillageDTO? Capital { get; set; }
}
