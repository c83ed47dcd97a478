using Quill.Services;
using TamberLib.Fleet.Inventory;
using VantorDI;

namespace Zeph.Events;

/// <summary>What the player has received and no window has told of yet.</summary>
/// <remarks>A holiday that ended while the player was away pays as the game starts, so this listens before that.</remarks>
public sealed class UnseenRewards : ILoadableService, IUnloadableService
{
    [Dependency] readonly InventoryModule _InventoryModule = null!;

    /// <summary>Ships that were paid out, since the player had them already.</summary>
    readonly List<AddItemResponse> _PaidOut = [];
    readonly List<string> _SourceKeys = [];
    readonly List<(string ItemId, int Count)> _Items = [];

    public bool Any => _Items.Count > 0;

    // At once, since a window may open before the command's events are delivered.
    public void Load() => _InventoryModule.OnItemsAdded += RememberPaidOut;

    public void Unload() => _InventoryModule.OnItemsAdded -= RememberPaidOut;

    /// <summary>For what was paid without a window, perhaps at sea or during an absence. The port shows all of it in one.</summary>
    /// <param name="sourceKey">The text that names what has paid it.</param>
    /// <param name="templates">Templates and their counts.</param>
    public void Add(string sourceKey, IReadOnlyCollection<(string ItemId, int Count)> templates)
    {
        if (templates.Count == 0)
            return;

        _Items.AddRange(templates);
        if (!_SourceKeys.Contains(sourceKey))
            _SourceKeys.Add(sourceKey);
    }

    public (List<string> SourceKeys, List<(string ItemId, int Count)> Items) Take()
    {
        var (sourceKeys, items) = (_SourceKeys.ToList(), _Items.ToList());
        _SourceKeys.Clear();
        _Items.Clear();
        return (sourceKeys, items);
    }

    /// <summary>For the window that shows these items: what among them stands for a ship. Each is told once.</summary>
    public List<AddItemResponse> TakePaidOut(IEnumerable<(string ItemId, int Count)> shown)
    {
        var told = _PaidOut.FindAll(payment => shown.Any(item => item.ItemId == payment.Request.TemplateId));
        _PaidOut.RemoveAll(told.Contains);
        return told;
    }

    void RememberPaidOut(List<AddItemResponse> added) => _PaidOut.AddRange(added.Where(item => item.InsteadOf is not null));
}
