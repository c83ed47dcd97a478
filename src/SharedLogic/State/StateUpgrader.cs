using TamberLib.State.Formats;
using TamberLib.Trade.Roulettes;

namespace TamberLib.State;

/// <summary>One step from a state version to the next. It changes the modules' states before the modules are loaded.</summary>
public interface IStateUpgrader
{
    /// <summary>The version that it upgrades to.</summary>
    int TargetStateId { get; }

    void UpgradeState();
}

/// <summary>Upgrades the profiles of older versions of the game. A step must never change once it is released.</summary>
static class StateUpgrader
{
    /// <param name="container">The container of the shared logic, whose modules already have their states.</param>
    public static void UpgradeState(UserProfile profile, int actualVersion, Container container)
    {
        IStateUpgrader[] steps =
        [
            new StateUpgraderClearBPExp(), new StateUpgraderForBPItem(), new StateUpgraderForFixDropRouletteSlotId(),
            new StateUpgraderForMergePawns(),
        ];
        while (profile.Version < actualVersion)
        {
            if (steps.SingleOrDefault(step => step.TargetStateId == profile.Version + 1) is { } next)
            {
                container.Inject(next);
                next.UpgradeState();
            }

            profile.Version++;
        }
    }

    /// <summary>The slots of both roulettes that have an id.</summary>
    public static IEnumerable<DropRouletteSlotState> NamedSlots(this DropRouletteModuleState state) =>
        new[] { state.NormalDropRoulette, state.PremiumDropRoulette }
            .SelectMany(roulette => roulette?.Slots ?? [])
            .Where(slot => !string.IsNullOrEmpty(slot.Id));
}
