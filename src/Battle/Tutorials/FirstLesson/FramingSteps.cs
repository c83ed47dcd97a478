using System.Collections;
using Vantor.Sound;
using Zeph.Abilities;
using Zeph.Audio;
using Zeph.Core.Lookup;
using Zeph.Lifecycle;
using Zeph.Weapons;

namespace Zeph.Tutorials.FirstLesson;

/// <summary>Hides the other ships, removes chance from all weapons, and waits for the camera's opening sweep.</summary>
public sealed class FirstTutorialPWPrepareStep : LessonStep
{
    /// <summary>Metres from which a hidden ship is seen.</summary>
    const float HiddenBase = 10, HiddenMax = 11;

    static readonly int[] _HideIndexes = [1, 2, 4, 6];

    public override void Initialize()
    {
        base.Initialize();
        foreach (int number in _HideIndexes)
        {
            MarkBot(number, false);
            Fire(new ChangeVisionSignal(Bot(number), HiddenBase, HiddenMax));
        }

        // Nor do they see the player, or the bridge would report that before there is an enemy to be found.
        Fire(new ChangeVisionSignal(Ship, HiddenBase, HiddenMax));

        // A fire or a magazine that blows up would be one thing too many to explain.
        foreach (var weapon in World.GetEntities<TargetWeaponDirectionData>())
        {
            if (World.TryGetBuffer<StatusEffectSourceData>(weapon, out var effects))
                effects.Clear();
            if (World.Has<AmmoDetonationSourceData>(weapon))
                World.Get<AmmoDetonationSourceData>(weapon).Chance = 0;
        }

        Bots.DisableAI();
        Fire(new StartTutorialScenePerformanceSignal());
    }

    public override IEnumerator Run()
    {
        yield return Wait.Until(() => HasMatchBegun);
    }
}

/// <summary>Greets the player.</summary>
public sealed class FirstTutorialPWWelcomeStep : LessonStep
{
    public override IEnumerator Run()
    {
        yield return Wait.Seconds(StartDelay);
        yield return AnnounceAndWait(StepId);
    }
}

/// <summary>Clears the screen for the lesson's verdict.</summary>
public class FirstTutorialPWFinishTutorialStep : LessonStep
{
    [Dependency] readonly AudioService _AudioService = null!;

    /// <summary>Seconds for which the banner stays.</summary>
    public float FinishDelay { get; init; } = 3.5f;

    public override IEnumerator Run()
    {
        yield return Wait.Seconds(StartDelay);
        StopShip();
        Fire(new SetUIStateSignal(false));
        Screen.Skip.SetVisibility(false);
        yield return AnnounceAndWait(StepId);
        Screen.Banner.Announce("Tutorial/Verdict", "Tutorial/VerdictReason", Palette.Signal, FinishDelay);

        // The music is in another key than the fanfare, and the next scene begins its own.
        _AudioService.MuteVolumeAudioGroup(SoundGroup.Music, mute: true);
        _AudioService.PlaySound2D("sting_victory");
        yield return Wait.Seconds(FinishDelay);
    }
}
