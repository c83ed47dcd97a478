using System.Collections;
using Quill.Signals;
using TamberLib.Trade.Roulettes;

namespace Zeph.Events.Roulettes;

/// <summary>Plays back a spin. The player already owns its prizes, so the playback can be stopped at any moment without loss.</summary>
sealed class SpinPresentation(RouletteWheel wheel, DropRouletteAnimationSettings settings, SignalBus signals)
{
    /// <summary>The second half of a double click on the spin button does not skip.</summary>
    const float DoubleClickSeconds = 0.35f;

    readonly double _StartTime = Clock.Current.RealTime;

    public bool SkipActive { get; private set; }
    public float PitchValue { get; private set; }

    public void Skip() => SkipActive = Clock.Current.RealTime - _StartTime >= DoubleClickSeconds;

    /// <summary>The wheel must still show the counters from before the spin.</summary>
    public IEnumerator Play(IReadOnlyList<DropRouletteSlotState> won)
    {
        var prizes = wheel.ItemsViews;
        var wins = won.Select(slot => prizes.FindIndex(prize => prize.RewardId == slot.Id)).Where(index => index >= 0);
        var steps = SpinWalk.Plan(prizes.ConvertAll(prize => prize.Left), wins, settings.EmptyRotationCount);

        // Steps shorter than a frame share one, so a spin takes the same time on every machine.
        var clock = Clock.Current;
        double due = clock.RealTime;
        foreach (var (index, step) in steps.Index())
        {
            float seconds = step.Lands ? Land(step, isLast: index == steps.Count - 1) : Pass(step);
            bool wasSkipping = SkipActive;
            due += seconds;
            while (clock.RealTime < due)
            {
                yield return Wait.NextFrame;
                if (SkipActive && !wasSkipping)
                    due = clock.RealTime;
            }
        }
    }

    float Pass(SpinStep step)
    {
        var times = SkipActive ? settings.Skipping : settings.Running(step.Slowdown);
        PitchValue = step.Pitch;
        wheel.TurnTo(step.Prize, times.Hold);
        wheel.ItemsViews[step.Prize].Pass(times);
        signals.FireSignal(new HighlightRouletteItemSignal(IsDropped: true));
        return times.Hold;
    }

    float Land(SpinStep step, bool isLast)
    {
        wheel.TurnTo(step.Prize, settings.BlueLightDelay);
        wheel.Celebrate();
        wheel.ItemsViews[step.Prize].Land(settings.Landing, settings.YellowUpdateViewDelay);
        signals.FireSignal(new HighlightRouletteItemSignal(IsDropped: false));
        if (SkipActive)
            return settings.BlueLightSkipTime;
        return isLast ? settings.Landing.Hold : settings.BlueLightDelay;
    }
}
