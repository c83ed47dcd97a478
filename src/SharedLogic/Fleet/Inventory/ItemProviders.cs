namespace TamberLib.Fleet.Inventory;

/// <summary>A module that keeps something for each instance of some templates.</summary>
public interface IItemStateProvider
{
    /// <summary>Whether instances of this template have a state in this module.</summary>
    bool CheckCompatability(InventoryItemDef def);

    void CreateState(string instanceId, string templateId);

    /// <summary>Called for every removed instance, whether or not it has a state in this module.</summary>
    void RemoveState(string instanceId, string templateId);
}

/// <inheritdoc/>
public interface IItemStateProvider<TState> : IItemStateProvider where TState : class
{
    TState? GetState(string instanceId);
}

/// <summary>A module that has one kind of definition for templates.</summary>
public interface IItemDefProvider<TDef> where TDef : class
{
    TDef? GetDef(string templateId);
}
