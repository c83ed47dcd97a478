using TamberLib.Tables;

namespace TamberLib.Fleet.Inventory;

/// <summary>Owns the player's items: every reward comes in through <see cref="AddItems"/>, and every price goes out here.</summary>
/// <remarks>
/// The plain events run at once, inside the command, and their listeners add and remove items in turn: never walk the state while
/// calling out. The scheduled ones reach the game after the command. Of several instances of a template the "first" is the one
/// whose id sorts first as a text.
/// </remarks>
public sealed class InventoryModule(ISharedLogic logic) : SharedLogicModule<InventoryModuleState>(logic),
    IDependent, ILoadableModule, IItemStateProvider<InventoryItemState>, IItemDefProvider<InventoryItemDef>
{
    // Scheduled events are delivered in the order of their declarations.
    public readonly ScheduledAction<string, InventoryItemDef> ItemChanged = new(logic);

    /// <summary>Passes the number of units removed, which is 0 when a whole instance goes.</summary>
    public readonly ScheduledAction<string, InventoryItemDef, int> ItemRemoved = new(logic);

    public readonly ScheduledAction<string, InventoryItemDef, int> ItemPrepareRemove = new(logic);
    public readonly ScheduledAction<List<AddItemResponse>> ItemsAdded = new(logic);

    [Dependency] readonly Dictionary<string, InventoryItemDef> _InventoryDefsDict = null!;

    readonly ItemProcessor _ItemProcessor = new();
    readonly Dictionary<string, IAddItemCondition> _AddItemConditions = new() { [ItemConstants.CurrencyType] = new AddCurrencyCondition() };
    readonly Dictionary<string, IItemCompensation> _ItemCompensations = new() { [ItemConstants.ShipType] = new ShipCompensation() };

    TemplateIndex? _ByTemplate;

    public event Action<List<AddItemResponse>>? OnItemsAdded;
    public event Action<string, InventoryItemDef>? OnItemChanged;
    public event Action<string, InventoryItemDef>? OnItemRemoved;

    /// <summary>A whole instance is about to be removed; all its states still exist.</summary>
    public event Action<string, InventoryItemDef>? OnItemPrepareRemove;

    /// <summary>An index of the state. It is rebuilt after a profile has been read or cleared, since that replaces the state.</summary>
    TemplateIndex ByTemplate
    {
        get
        {
            if (_ByTemplate?.State != State)
                _ByTemplate = new TemplateIndex(State);
            return _ByTemplate;
        }
    }

    public void OnInjected()
    {
        object[] helpers = [_ItemProcessor, .. _AddItemConditions.Values, .. _ItemCompensations.Values];
        foreach (object helper in helpers)
            Container.Inject(helper);
    }

    /// <summary>Items that the definitions no longer contain stay in the profile, but every rule ignores them.</summary>
    public void Load()
    {
        foreach (string templateId in ByTemplate.Templates.Where(id => !_InventoryDefsDict.ContainsKey(id) && HasItem(id)))
            Vantor.Log.Once(LogLevel.Info, $"The profile holds '{templateId}', which the definitions do not know.");
    }

    /// <summary>Adds what can be added, or its compensation; a request that yields neither has no response.</summary>
    /// <returns>The same list that <see cref="ItemsAdded"/> will deliver: a caller that changes it changes what the game is notified
    /// of.</returns>
    public List<AddItemResponse> AddItems(IEnumerable<AddItemRequest> requests)
    {
        List<AddItemResponse> responses = [];
        foreach (var (index, request) in requests.Index())
        {
            foreach (var granted in GrantFor(request))
                responses.Add(Add(granted, index) with { InsteadOf = granted == request ? null : request.TemplateId });
        }

        if (responses.Count > 0)
        {
            ItemsAdded.Schedule(responses);
            OnItemsAdded?.Invoke(responses);
        }

        return responses;
    }

    public List<AddItemResponse> AddItem(AddItemRequest request) => AddItems([request]);

    /// <summary>Whether adding the template would give the item itself.</summary>
    public bool CanAdd(string templateId) =>
        _InventoryDefsDict.TryGetValue(templateId, out var def) && !IsAtLimit(def)
        && (!_AddItemConditions.TryGetValue(def.Type, out var condition) || condition.AddItemValid(templateId));

    /// <summary>What adding it would bring: the item itself, its compensation, or nothing.</summary>
    public List<AddItemRequest> GrantFor(AddItemRequest request)
    {
        if (!_InventoryDefsDict.TryGetValue(request.TemplateId, out var def))
            throw new InvalidOperationException("CreateItem: Invalid InventoryItem " + request.TemplateId);
        if (CanAdd(def.Id))
            return [request];
        return _ItemCompensations.TryGetValue(def.Type, out var compensation) ? compensation.GetCompensationItemRequests(request) : [];
    }

    /// <summary>
    /// Takes units from the first instance of a template. Returns false and changes nothing when that instance has too few.
    /// </summary>
    public bool RemoveItemByType(string templateId, int count)
    {
        if (FirstOf(templateId) is not { } item || item.Count < count)
            return false;

        var def = GetDef(templateId);
        if (item.Count == count && !def.Stackable)
        {
            RemoveItem(item.InstanceId);
            return true;
        }

        item.Count -= count;
        TellRemoved(item.InstanceId, def, count);
        return true;
    }

    /// <summary>Empties the stack of a template and returns how much it held.</summary>
    public int TakeAll(string templateId)
    {
        int held = FirstOf(templateId)?.Count ?? 0;
        return held > 0 && RemoveItemByType(templateId, held) ? held : 0;
    }

    public void RemoveItem(string instanceId)
    {
        var item = State.States[instanceId];
        var def = GetDef(item.TemplateId);
        ItemPrepareRemove.Schedule(instanceId, def, 0);
        OnItemPrepareRemove?.Invoke(instanceId, def);
        _ItemProcessor.RemoveItem(item);
        TellRemoved(instanceId, def, 0);
    }

    public long GetInventoryItemCount(string templateId) => InstancesOf(templateId).Sum(item => (long)item.Count);

    /// <summary>True for a stack that is used up, too.</summary>
    public bool HasItem(string templateId) => FirstOf(templateId) is not null;

    public bool HasItemState(string instanceId) => State.States.ContainsKey(instanceId);

    /// <summary>Whether the player owns the instance and the definitions still contain its template.</summary>
    public bool IsKnownItem(string instanceId) => GetState(instanceId) is { } item && _InventoryDefsDict.ContainsKey(item.TemplateId);

    public string? GetInstanceId(string templateId) => FirstOf(templateId)?.InstanceId;

    public List<string> GetTemplateAllInstanceIds(string templateId) => [.. InstancesOf(templateId).Select(item => item.InstanceId)];

    public string GetTemplateId(string instanceId) => State.States[instanceId].TemplateId;

    public InventoryItemState ExportItemInstance(string instanceId) => State.States[instanceId].SafeClone();

    /// <summary>Copies of all instances of a type, such as "Ship".</summary>
    public List<InventoryItemState> ExportItems(string itemType) =>
    [
        .. State.States.Values
            .Where(item => _InventoryDefsDict.GetValueOrDefault(item.TemplateId)?.Type == itemType)
            .Select(item => item.SafeClone()),
    ];

    /// <summary>What another module keeps for the instance.</summary>
    public T? GetItemState<T>(string instanceId) where T : class => _ItemProcessor.GetItemState<T>(instanceId);

    [UnusedByGame]
    public T? ExportItemState<T>(string instanceId) where T : class => GetItemState<T>(instanceId)?.SafeClone();

    public T? GetTemplateItemState<T>(string templateId) where T : class =>
        GetInstanceId(templateId) is { } instanceId ? GetItemState<T>(instanceId) : null;

    [UnusedByGame]
    public T? ExportTemplateItemState<T>(string templateId) where T : class => GetTemplateItemState<T>(templateId)?.SafeClone();

    public T? GetItemDef<T>(string instanceId) where T : class => GetTemplateItemDef<T>(GetTemplateId(instanceId));

    public T? GetTemplateItemDef<T>(string templateId) where T : class => _ItemProcessor.GetTemplateItemDef<T>(templateId);

    /// <exception cref="KeyNotFoundException">There is no such template.</exception>
    public InventoryItemDef GetDef(string templateId) => _InventoryDefsDict[templateId];

    public InventoryItemState? GetState(string instanceId) => State.States.GetValueOrDefault(instanceId);

    public bool CheckCompatability(InventoryItemDef def) => true;

    public void CreateState(string instanceId, string templateId) =>
        ByTemplate.Add(new InventoryItemState { InstanceId = instanceId, TemplateId = templateId });

    public void RemoveState(string instanceId, string templateId) => ByTemplate.Remove(instanceId);

    /// <summary>For upgrades of old profiles: the instance keeps its id and its other states, and no event is raised.</summary>
    internal void ChangeTemplate(InventoryItemState item, string templateId)
    {
        ByTemplate.Remove(item.InstanceId);
        item.TemplateId = templateId;
        ByTemplate.Add(item);
    }

    AddItemResponse Add(AddItemRequest request, int requestIndex)
    {
        if (!_InventoryDefsDict.TryGetValue(request.TemplateId, out var def))
            throw new InvalidOperationException("AddItem: Invalid InventoryItem, not found def " + request.TemplateId);
        if (IsAtLimit(def))
            throw new InvalidOperationException("AddItem: Invalid item count " + def.Id);

        int count = def.Stackable ? request.Count : 1;
        var stack = def.Stackable ? FirstOf(def.Id) : null;
        var item = stack ?? State.States[_ItemProcessor.CreateItem(def)];

        // A full stack stays full: wrapping round would turn a fortune into a debt.
        item.Count = int.CreateSaturating((long)item.Count + count);
        TellChanged(item.InstanceId, def);
        return new AddItemResponse(request, item.InstanceId, count, requestIndex);
    }

    bool IsAtLimit(InventoryItemDef def) => !def.Stackable && !def.UnlimitedCount && GetInventoryItemCount(def.Id) >= def.MaxCount;

    IReadOnlyList<InventoryItemState> InstancesOf(string templateId) => ByTemplate.InstancesOf(templateId);

    InventoryItemState? FirstOf(string templateId) => InstancesOf(templateId) is [var first, ..] ? first : null;

    void TellRemoved(string instanceId, InventoryItemDef def, int units)
    {
        ItemRemoved.Schedule(instanceId, def, units);
        OnItemRemoved?.Invoke(instanceId, def);
        TellChanged(instanceId, def);
    }

    void TellChanged(string instanceId, InventoryItemDef def)
    {
        ItemChanged.Schedule(instanceId, def);
        OnItemChanged?.Invoke(instanceId, def);
    }
}
