namespace TamberLib.Fleet.Inventory;

/// <summary>Asks the inventory for units of a template. A template that does not stack gives one copy, whatever the count.</summary>
public sealed record AddItemRequest(string TemplateId, int Count);

/// <summary>The instance that has received units, and how many.</summary>
/// <param name="Request">What was added. This is the compensation if the requested item could not be added.</param>
/// <param name="RequestIndex">The index of the request within the call.</param>
/// <param name="InsteadOf">The requested template, if this is its compensation.</param>
public sealed record AddItemResponse(
    AddItemRequest Request, string ItemId, int Count, int RequestIndex = 0, string? InsteadOf = null)
{
    public bool Success => !string.IsNullOrEmpty(ItemId) && Count > 0;
}
