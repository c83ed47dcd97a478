/*
 * Walks the player from the daily reward window through the ship's slot to the Play button. Each
 * Run is a coroutine that gives PointAt a cue: a function that finds the control anew every frame,
 * and a condition that ends the wait. PointAt also returns when the control stays missing for two
 * seconds, so a step checks for itself where its next cue needs the earlier one to have succeeded.
 */
using System.Collections;
using TamberLib.Fleet.Equipment;
using Zeph.Events.Daily;
using Zeph.Hangar;
using Zeph.Shell.Port;
using Zeph.UI.Parts;

namespace Zeph.Tutorials;

/// <summary>Has the player claim the first daily gift and take it.</summary>
public sealed class EquipItemTutorialClaimRewardStep : MenuTutorialStep
{
    [Dependency] readonly MenuDailyRewardService _MenuDailyRewardService = null!;

    public override IEnumerator Run()
    {
        bool claimed = false;
        // Listening starts before the window opens, so that no claim can slip past the flag.
        Listen<DailyRewardClaimedSignal>(_ => claimed = true);
        _MenuDailyRewardService.ShowDailyRewardWindow();
        yield return PointAt(new Cue(() => Front<DailyRewardWindow>()?.ClaimButton, () => claimed, StepId)
        {
            HintPlace = new RectPositionData(Anchor.Bottom, new Vector2(0, 24)),
        });
        // If no reward window appears within two seconds, this ends by itself and the lesson
        // continues.
        yield return TakeReward();
        Front<DailyRewardWindow>()?.CloseWindow();
    }
}

public sealed class EquipItemTutorialToShipListStep : MenuTutorialStep
{
    public override IEnumerator Run() => PointAt(ToTab<ShipChooseUIState>("ShipChoose"));
}

/// <summary>Opens the ship's first turret slot, and then the choice of what fits it.</summary>
public sealed class EquipItemTutorialToManageSlotStep : MenuTutorialStep
{
    [Dependency] readonly ShipInfoPanel _ShipInfoPanel = null!;
    [Dependency] readonly ShipManagePanel _ShipManagePanel = null!;

    public override IEnumerator Run()
    {
        yield return PointAt(new Cue(
            () => _ShipInfoPanel.ShipEquipmentsWidget.GetFirstSlotForType(EquipmentSlotType.Turret, withLock: false),
            _UIPanelService.IsCurrentState<ShipManageUIState>, StepId));
        // PointAt may have given up without the screen changing, and the replace button belongs to
        // the manage screen.
        if (!_UIPanelService.IsCurrentState<ShipManageUIState>())
            yield break;

        yield return PointAt(
            new Cue(() => _ShipManagePanel.ReplaceButton, _UIPanelService.IsCurrentState<ChangeSlotUIState>, "EquipItemTutorialReplaceStep")
                .BesideDetails(_ShipManagePanel.ItemInfoWidget));
    }
}

/// <summary>Has the player choose the gift, compare it with the old gun, and fit it.</summary>
public sealed class EquipItemTutorialChangeSlotItemStep : MenuTutorialStep
{
    [Dependency] readonly ChangeSlotPanel _ChangeSlotPanel = null!;
    [Dependency] readonly ChangeSlotMenuService _ChangeSlotMenuService = null!;
    [Dependency] readonly DailyRewardService _DailyRewardService = null!;

    public override IEnumerator Run()
    {
        // The gift is taken to be the item of the first reward pool; without pools it is null.
        string? gift = _DailyRewardService.GetRewardPools().FirstOrDefault()?.ItemId;
        // Without a card for the gift there is nothing to choose, so the whole step is skipped.
        if (_ChangeSlotMenuService.GetFirstFreeInventoryItemView(gift) is not { } card)
            yield break;

        bool fitted = false;
        // Set up before the first cue: an item fitted while the card is still being pointed at
        // then ends the confirm cue at once.
        Listen<ItemEquippedOnShipSignal>(_ => fitted = true);
        yield return PointAt(new Cue(() => card, () => card.Selected, StepId));
        // Waits for the signal that the item was fitted; a press on the button alone does not end
        // the cue.
        yield return PointAt(
            new Cue(() => _ChangeSlotPanel.ConfirmButton, () => fitted, "EquipItemTutorialConfirmStep")
                .BesideDetails(_ChangeSlotPanel.ItemInfoWidget));
    }
}

public sealed class EquipItemTutorialToPortStep : MenuTutorialStep
{
    public override IEnumerator Run() => PointAt(ToTab<PortUIState>("Port"));
}

public sealed class EquipItemTutorialToBattleStep : MenuTutorialStep
{
    [Dependency] readonly MainPanel _MainPanel = null!;

    public override IEnumerator Run()
    {
        bool started = false;
        Listen<GotoBattleSignal>(_ => started = true);
        yield return PointAt(new Cue(() => _MainPanel.PlayButton, () => started, StepId));
    }
}

/// <summary>
/// The copy keeps the cue's Target, IsDone and Hint and replaces only what concerns the details and
/// the hint's place.
/// </summary>
file static class Cues
{
    /// <summary>Keeps the details on the right legible, with the sentence to their left.</summary>
    public static Cue BesideDetails(this Cue cue, IElement details) => cue with
    {
        Reading = () => details,
        ReadingMargins = new Insets(20, 20, 20, 0),
        HintPlace = new RectPositionData(Anchor.BottomRight, new Vector2(-690, 120)),
    };
}
