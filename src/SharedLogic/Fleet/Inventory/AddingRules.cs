using TamberLib.Progress.HolidayEvents;
using TamberLib.Tables;

namespace TamberLib.Fleet.Inventory;

/// <summary>Can keep items of one type from being added.</summary>
public interface IAddItemCondition
{
    bool AddItemValid(string templateId);
}

/// <summary>Says what is given in place of an item of one type that cannot be added.</summary>
public interface IItemCompensation
{
    List<AddItemRequest> GetCompensationItemRequests(AddItemRequest request);
}

/// <summary>The tokens of a holiday event are given only while one runs.</summary>
public sealed class AddCurrencyCondition : IAddItemCondition
{
    [Dependency] readonly HolidayEventModule _HolidayEventModule = null!;
    [Dependency] readonly ISharedLogic _SharedLogic = null!;

    public bool AddItemValid(string templateId) =>
        templateId != CurrencyConstants.HolidayCurrencyItemId
        || _HolidayEventModule.CurrentEventId is { Length: > 0 } eventId
        && _HolidayEventModule.EventIsActive(eventId, _SharedLogic.CommandTimestamp);
}

/// <summary>A ship that the player already owns is paid out instead.</summary>
public sealed class ShipCompensation : IItemCompensation
{
    [Dependency] readonly Dictionary<string, ItemCompensationDef> _ItemCompensationDefs = null!;

    public List<AddItemRequest> GetCompensationItemRequests(AddItemRequest request) =>
        _ItemCompensationDefs.TryGetValue(request.TemplateId, out var def) ? [new(def.CompensationId, def.CompensationCount)] : [];
}
