using Quill.Referee.Pawns;
using Zeph.Core;
using Zeph.Hud.Desk;
using Zeph.Lifecycle;
using Zeph.Match;
using Zeph.UI;
using SquadronService = Zeph.Net.Pawns.SquadronService;

namespace Zeph.Hud.Groups;

/// <summary>
/// Keeps a button for the ship and for each squadron of one player. They are shown while at least one of them leads to another unit.
/// </summary>
public sealed class ControlGroupController
{
    [Dependency] readonly World _World = null!;
    [Dependency] readonly ISquadronInfoService _SquadronInfoService = null!;
    [Dependency] readonly SquadronService _SquadronService = null!;
    [Dependency] readonly LocalPlayerGameStateService _LocalPlayerGameStateService = null!;

    readonly List<ControlGroupButton> _Buttons;
    readonly Action<uint> _SwitchAction;

    /// <param name="switchAction">Gets the id of the unit that the player has asked for.</param>
    public ControlGroupController(ControlGroupPanelSettings panel, Action<uint> switchAction)
    {
        _Buttons = [.. panel.ControlGroupButtons];
        _SwitchAction = switchAction;
        panel.OnAction(BattleActions.NextGroup, SelectNext);
        foreach (var button in _Buttons)
            button.Button.Clicked += () => Select(button);
    }

    public void TryAddControlButton(uint unitId, string itemId)
    {
        if (ButtonOf(unitId) is not null)
            return;
        if (FindFreeButton(GroupOf(unitId)) is { } free)
            free.Initialize(GroupOf(unitId), GameIcons.OfUnit(itemId), _SquadronInfoService.IsSquadronMember(unitId));
        else
            Log.Error("Dont have free button for control. add more");
        ShowButtons();
    }

    /// <param name="force">Removes the button even while members of the unit's squadron live.</param>
    public void TryRemoveControlButton(uint unitId, bool force)
    {
        if (force || _World.FirstLivingMemberOf(GroupOf(unitId)) is null)
            ButtonOf(unitId)?.GroupId = null;
        ShowButtons();
    }

    public void TrySetOn(uint unitId)
    {
        var chosen = ButtonOf(unitId);
        foreach (var button in _Buttons)
            button.SetOn(button == chosen);
        ShowButtons();
    }

    public void ForceClear()
    {
        foreach (var button in _Buttons)
            button.GroupId = button.LastGroupId = null;
        ShowButtons();
    }

    public void Update()
    {
        foreach (var button in _Buttons)
        {
            if (button.GroupId is not { } group)
                continue;
            var (alive, whole) = _SquadronService.CalculateSquadronData(group);
            button.UpdateStatus(alive, whole);
        }
    }

    /// <summary>The group after the one that is chosen or about to be; null while there is none.</summary>
    ControlGroupButton? Next
    {
        get
        {
            var groups = _Buttons.FindAll(button => button.GroupId is not null);
            var chosen = _LocalPlayerGameStateService.WantedId is { } wanted ? ButtonOf(wanted) : groups.Find(button => button.IsOn);
            return groups.Count == 0 ? null : groups[(groups.FindIndex(button => button == chosen) + 1) % groups.Count];
        }
    }

    /// <summary>The unit that is followed or about to be; null between the death of a unit and the next one taking over.</summary>
    uint? FollowedId =>
        _LocalPlayerGameStateService.WantedId ?? (_World.TryGet(_World.First<CameraTargetTag>(), out GameEntityId unit) ? unit.Id : null);

    /// <summary>A unit outside any squadron is a group of its own.</summary>
    uint GroupOf(uint unitId) => _SquadronInfoService.IsSquadronMember(unitId) ? _SquadronInfoService.GetSquadronGameId(unitId) : unitId;

    ControlGroupButton? ButtonOf(uint unitId) => _Buttons.Find(button => button.GroupId == GroupOf(unitId));

    /// <summary>A squadron that starts again gets its old button back, so that its key stays the same.</summary>
    ControlGroupButton? FindFreeButton(uint group)
    {
        var free = _Buttons.FindAll(button => button.GroupId is null);
        return free.Find(button => button.LastGroupId == group) ?? free.Find(button => button.LastGroupId is null) ?? free.FirstOrDefault();
    }

    void ShowButtons()
    {
        bool hasChoice = _Buttons.Exists(button => button.GroupId is not null && !button.IsOn);
        var next = Next;
        foreach (var button in _Buttons)
            button.Shown(hasChoice && button.GroupId is not null).SetNext(button == next);
    }

    void Select(ControlGroupButton button)
    {
        if (button.GroupId is not { } group)
            return;

        bool isFollowed = FollowedId is { } followed && GroupOf(followed) == group;
        uint? unit = _SquadronInfoService.IsSquadron(group) ? _World.FirstLivingMemberOf(group) : group;
        if (unit is not null && !isFollowed)
            _SwitchAction(unit.Value);
    }

    void SelectNext()
    {
        if (Next is { } next)
            Select(next);
    }
}
