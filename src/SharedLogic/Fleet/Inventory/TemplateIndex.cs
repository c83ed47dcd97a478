namespace TamberLib.Fleet.Inventory;

/// <summary>
/// Finds the instances of a template without searching everything that the player owns; one reward looks up dozens of templates.
/// </summary>
/// <remarks>Instances must be added and removed through this index, so that it stays in step with its state.</remarks>
sealed class TemplateIndex
{
    readonly Dictionary<string, List<InventoryItemState>> _Instances = [];

    public TemplateIndex(InventoryModuleState state)
    {
        State = state;
        foreach (var item in state.States.Values)
            ListOf(item.TemplateId).Add(item);
    }

    public InventoryModuleState State { get; }

    /// <summary>Includes templates whose last instance has been removed.</summary>
    public IEnumerable<string> Templates => _Instances.Keys;

    /// <summary>In the order in which the state lists them.</summary>
    public IReadOnlyList<InventoryItemState> InstancesOf(string templateId) =>
        _Instances.TryGetValue(templateId, out var items) ? items : Array.Empty<InventoryItemState>();

    public void Add(InventoryItemState item)
    {
        State.States.Add(item.InstanceId, item);
        var items = ListOf(item.TemplateId);
        int before = items.FindLastIndex(other => State.States.Comparer.Compare(other.InstanceId, item.InstanceId) < 0);
        items.Insert(before + 1, item);
    }

    public void Remove(string instanceId)
    {
        if (State.States.Remove(instanceId, out var item))
            _Instances[item.TemplateId].Remove(item);
    }

    List<InventoryItemState> ListOf(string templateId)
    {
        if (!_Instances.TryGetValue(templateId, out var items))
        {
            items = [];
            _Instances.Add(templateId, items);
        }

        return items;
    }
}
