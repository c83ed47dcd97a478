namespace TamberLib.Fleet.Inventory;

/// <summary>Asks the inventory for units of a template. A template that does not stack gives one copy, whatever the count.</summary>
public sealed record AddItemRequest(string TemplateId, int Count);

/// <summary>The instance that has received units, and how many.</summary>
/// <param name="Request">What was added: the compensation, if the item that was asked for could not be.</param>
/// <param name="RequestIndex">The place of the request that this answers, among those of one call.</param>
/// <param name="InsteadOf">The template that was asked for, if this is its compensation.</param>
public sealed record AddItemResponse(
    AddItemRequest Request, string ItemId, int Count, int RequestIndex = 0, string? InsteadOf = null)
{
    public bool Success => !string.IsNullOrEmpty(ItemId) && Count > 0;
}
