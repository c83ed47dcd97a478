using System.Globalization;
using TamberLib.Fleet.Inventory;

namespace TamberLib.Progress.Players;

/// <summary>The experience needed to leave a level. The first level without a row is the highest.</summary>
public sealed class PlayerLevelDef
{
    /// <summary>The level's number.</summary>
    public string Id = "";

    public int RequiredXP;
}

[MessagePackObject]
public sealed class AccountExperienceModuleState
{
    [Key(0)] public int CurrentLevel;

    /// <summary>Gathered within the current level.</summary>
    [Key(1)] public int Experience;
}

/// <summary>The account's level. Experience arrives as an item and is taken out of the inventory at once.</summary>
public sealed class AccountExperienceModule(ISharedLogic logic) : SharedLogicModule<AccountExperienceModuleState>(logic), ILoadableModule
{
    /// <summary>Passes the level reached. Raised once, however many levels were gained.</summary>
    public readonly OrderedScheduledAction<int> OnLevelUp = new(logic);

    /// <summary>Passes the experience added.</summary>
    public readonly OrderedScheduledAction<int> OnChangeExperience = new(logic);

    [Dependency] readonly InventoryModule _InventoryModule = null!;
    [Dependency] readonly Dictionary<string, PlayerLevelDef> _LevelDefs = null!;

    public int CurrentLevel => State.CurrentLevel;
    public int Experience => State.Experience;
    public bool IsMaxLevel => CheckIsMaxLevel(CurrentLevel);
    public int NextLevelExperience => GetLevelExperience(CurrentLevel);

    public override void MakeDefaultState() => State = new AccountExperienceModuleState { CurrentLevel = 1 };

    public void Load() => _InventoryModule.OnItemsAdded += OnItemsAdded;

    public bool CheckIsMaxLevel(int level) => RowOf(level) is null;

    public int GetLevelExperience(int level) => RowOf(level)?.RequiredXP ?? int.MaxValue;

    public void AddExperience(int amount)
    {
        if (IsMaxLevel)
            return;

        int levelBefore = CurrentLevel;
        long gathered = (long)State.Experience + amount;
        while (!IsMaxLevel && gathered >= NextLevelExperience)
        {
            gathered -= NextLevelExperience;
            State.CurrentLevel++;
        }

        State.Experience = IsMaxLevel ? 0 : (int)gathered;
        OnChangeExperience.Schedule(amount);
        if (CurrentLevel > levelBefore)
            OnLevelUp.Schedule(CurrentLevel);
    }

    void OnItemsAdded(List<AddItemResponse> responses)
    {
        foreach (var response in responses)
        {
            if (_InventoryModule.GetState(response.ItemId) is { Count: > 0 } stack
                && _InventoryModule.GetDef(stack.TemplateId).Type == nameof(InventoryItemType.Experience))
                AddExperience(_InventoryModule.TakeAll(stack.TemplateId));
        }
    }

    PlayerLevelDef? RowOf(int level) => _LevelDefs.GetValueOrDefault(level.ToString(CultureInfo.InvariantCulture));
}
