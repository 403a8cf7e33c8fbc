using System.Globalization;
using DODezade.Services;
using RestAPI.Model;
using Velmora.Game.Backend.Rest;

namespace DODezade.Generated.GraphQL;

public partial class HeroInventoryItem
{
    private const int SecondsPerHour = 3600;
    private const int FullLoyalty = 100;

    /// <summary>Why the item can't be used now, in the player's language; null when nothing stands against it.</summary>
    public string? GetError(OwnHero hero)
    {
        ArgumentNullException.ThrowIfNull(hero);
        var isConsumable = heroItemCategory == HeroItemCategory.Consumable;
        if (isConsumable && ConsumableError(typeIdEnum, isUsableIfDead, hero) is { } reason)
            return Translate.DoTranslate(reason);
        if (Loyalty is { Missing: 0, Village: var village })
            return Translate.DoTranslate("hero_allLoyal", "name", village);

        if (cooldown is { } wait && wait.nextUsageAt > GameHelper.GetTimestamp())
        {
            return Translate.DoTranslate("hero.cooldownWithTime", new Dictionary<string, string?>
            {
                ["COOLDOWN"] = (wait.duration / SecondsPerHour).ToString(CultureInfo.InvariantCulture),
                ["DATE"] = wait.nextUsageAt.ToString(CultureInfo.InvariantCulture),
            });
        }

        return !isConsumable && WearError(hero.status?.statusEnum) is { } away ? Translate.DoTranslate(away) : null;
    }

    /// <summary>For a tablet of order: the village whose people it makes more loyal, each by 1 per cent, and how many of them are of use there.</summary>
    public (string Village, int Missing)? Loyalty => typeIdEnum == TypeIdEnum.LawTablets && OwnVillage.GetCurrent() is { } village
        ? (village.nameDecoded, Math.Max(0, FullLoyalty - village.loyalty))
        : null;

    /// <summary>Uses up some of it. Whoever shows the hero asks for what has changed.</summary>
    public async Promise Use(int amount)
    {
        var api = StageServiceProvider.Get<IRestApiService>().HeroApi;
        var body = new UseInventoryHeroItemRequestBody(id, UseInventoryHeroItemRequestBody.ActionEnum.Inventory, amount, OwnPlayer.Get().currentVillageId);
        await TwoStepCommand.Send(api.UseInventoryGetOneTimeToken(body), nonce => api.UseInventoryConfirmAction(nonce, body));
    }

    /// <summary>Puts the item on, or takes it off.</summary>
    /// <param name="target">A place in the bag, or the negative number of a category to wear it; 0 takes it off. By itself it changes sides.</param>
    public async Promise Move(int? target, int amount) => await StageServiceProvider.Get<IRestApiService>().HeroApi.MoveInventory(
        new(id, MoveInventoryHeroItemRequestBody.ActionEnum.Inventory, amount, target ?? (placeId < 0 ? 0 : -(int)heroItemCategory)));

    /// <summary>The same as <see cref="Use"/> for those who don't wait.</summary>
    /// <param name="afterFailCallback">Without it a failure is shown like any other.</param>
    public void CallUseInventory(int selectedAmount, Action afterSuccessCallback, Action<Exception>? afterFailCallback) =>
        Settle(Use(selectedAmount), afterSuccessCallback, afterFailCallback).Done();

    /// <summary>The same as <see cref="Move"/> for those who don't wait.</summary>
    /// <param name="afterFailCallback">Without it a failure is shown like any other.</param>
    public void CallMoveInventory(int? target, int selectedAmount, Action afterSuccessCallback, Action<Exception>? afterFailCallback) =>
        Settle(Move(target, selectedAmount), afterSuccessCallback, afterFailCallback).Done();

    private static string? ConsumableError(TypeIdEnum type, bool isUsableIfDead, OwnHero hero) => type switch
    {
        TypeIdEnum.BookOfWisdom => hero.attributes?.Exists(static attribute => attribute.usedPoints > 0) == true ? null : "hero.noSpentSkillPoints",
        TypeIdEnum.BucketOfWater => hero.isAlive ? "hero.waterbucketHeroAlive" : null,
        _ => hero.isAlive || isUsableIfDead ? null : "hero.tooltip_heroDead_consumable",
    };

    private static string? WearError(HeroStatus.Status? status) => status switch
    {
        HeroStatus.Status.OnAttack or HeroStatus.Status.OnRaid or HeroStatus.Status.OnSupport or HeroStatus.Status.OnWayBack
            or HeroStatus.Status.OnEvasion or HeroStatus.Status.OnAdventure => "hero.tooltip_heroUnderway_item",
        HeroStatus.Status.Dead => "hero.tooltip_heroDead_item",
        HeroStatus.Status.Captured => "hero.tooltip_heroTrapped_item",
        HeroStatus.Status.Defending => "hero.tooltip_heroReinforcing_item",
        _ => null,
    };

    private static async Promise Settle(Promise command, Action succeeded, Action<Exception>? failed)
    {
        try
        {
            await command;
            succeeded();
        }
        catch (Exception error) when (failed is not null)
        {
            failed(error);
        }
    }
}
