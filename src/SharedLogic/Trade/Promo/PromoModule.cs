using TamberLib.State.Commands;

namespace TamberLib.Trade.Promo;

/// <summary>Checks whether a code has been issued. A backend must register one: without it, every code is accepted.</summary>
public interface IPromoValidator
{
    bool Validate(string promoCode, string function, string parameter, Guid userId);
}

/// <summary>Carries out the backend's response to a promo code.</summary>
public abstract class PromoModule(ISharedLogic logic) : SharedLogicModule<PromoModuleState>(logic)
{
    /// <exception cref="SharedLogicException">The validator does not know the code.</exception>
    [SharedCommand]
    public void UsePromo(string promocode, string function, string parameter)
    {
        var validator = Container.IsRegistred<IPromoValidator>() ? Container.Require<IPromoValidator>() : null;
        if (validator?.Validate(promocode, function, parameter, SharedLogic.PlayerId) == false)
        {
            throw new SharedLogicException(
                SharedLogicException.SharedLogicExceptionType.PROMO_CODE_ERROR, "Can't validate promo code: " + promocode);
        }

        GiveBonus(function, parameter);
    }

    protected abstract void GiveBonus(string function, string parameter);
}

/// <summary>The actions that a promo code can trigger, by the names that the backend uses for them.</summary>
public sealed class PromoModuleCommands(ISharedLogic logic) : PromoModule(logic), IDependent
{
    /// <summary>Passes the function, and whether it has given anything.</summary>
    public readonly ScheduledAction<string, bool> OnActivatePromo = new(logic);

    static readonly Dictionary<string, Func<IPromoCommand>> _Functions = new()
    {
        [AddItemsPromoCommand.Function] = () => new AddItemsPromoCommand(),
        [AddIapShopItemPromoCommand.Function] = () => new AddIapShopItemPromoCommand(),
        [AddModeratorPromoCommand.Function] = () => new AddModeratorPromoCommand(),
        [AddDevItemsPromoCommand.Function] = () => new AddDevItemsPromoCommand(),
    };

    readonly Dictionary<string, IPromoCommand> _PromoCommands = _Functions.ToDictionary(entry => entry.Key, entry => entry.Value());

    public void OnInjected()
    {
        foreach (var command in _PromoCommands.Values)
            Container.Inject(command);
    }

    protected override void GiveBonus(string function, string parameter) =>
        OnActivatePromo.Schedule(function, _PromoCommands.TryGetValue(function, out var command) && command.Execute(parameter));
}
