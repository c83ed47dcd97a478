using System.Collections;

namespace Zeph.Tutorials.Classic;

/// <summary>Greets the player once the camera's opening sweep is over; the other ships have no markers until their turn.</summary>
public sealed class WelcomeStep : LessonStep
{
    static readonly int[] _HideIndexes = [1, 2, 4, 6];

    public override IEnumerator Run()
    {
        foreach (int number in _HideIndexes)
            MarkBot(number, false);
        yield return Wait.Until(() => HasMatchBegun);
        CallForBot(DestroyAlliesStep.AllyNumber);
        Screen.Skip.SetVisibility(true);
        yield return Wait.Seconds(StartDelay);
        yield return AnnounceAndWait(StepId);
    }
}

/// <summary>Announces where the voyage goes.</summary>
public sealed class MoveQuestStep : LessonStep
{
    public override IEnumerator Run()
    {
        yield return Wait.Seconds(StartDelay);
        yield return AnnounceAndWait(StepId);
    }
}

/// <summary>Stops the ship, and marks the enemy.</summary>
public sealed class TutorialTargetStep : LessonStep
{
    public override IEnumerator Run()
    {
        yield return Wait.Seconds(StartDelay);
        StopShip();
        MarkBot(EnemyNumber, true);
        yield return AnnounceAndWait(StepId);
    }
}

/// <summary>Brings in the markers of the landing zones.</summary>
public sealed class LandingIntroduceStep : LessonStep
{
    public override IEnumerator Run()
    {
        yield return Wait.Seconds(StartDelay);
        Fire(new LandingZoneMarkerEnableSignal(true));
        yield return AnnounceAndWait(StepId);
    }
}

/// <summary>Shows the radar, and is over at once.</summary>
public sealed class RadarStep : LessonStep
{
    public override IEnumerator Run()
    {
        Show(UIPart.Radar);
        yield break;
    }
}

/// <summary>The classic lesson ends like the first one, but with its own words.</summary>
public sealed class FinishFirstTutorialStep : FirstLesson.FirstTutorialPWFinishTutorialStep;
