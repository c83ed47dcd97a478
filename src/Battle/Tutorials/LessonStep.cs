using System.Collections;
using Quill.Online.Rooms;
using Quill.Protocol.Configs;
using Quill.Protocol.Messages;
using Quill.Protocol.Snapshots;
using Quill.UI.Windows;
using Zeph.Bots;
using Zeph.CameraControl;
using Zeph.Core;
using Zeph.Hud.Helm;
using Zeph.Hud.Weapons;
using Zeph.Lifecycle;
using Zeph.Match;
using Zeph.Physics;
using Zeph.Profile.Tutorials;
using Zeph.Weapons;

namespace Zeph.Tutorials;

/// <summary>
/// The common part of the steps of both lessons at sea. An announcement says what the goal is, and disappears after a while; a prompt names
/// the key and outlines its control until the player has done it. Both end with the step.
/// </summary>
public abstract class LessonStep : BoundedTutorialStep
{
    /// <summary>The bot that the player has to find and sink.</summary>
    protected const int EnemyNumber = 1;

    /// <summary>The share of the remaining angle that the camera turns in a sixtieth of a second, when the lesson turns it.</summary>
    const float SwingShare = 0.06f;

    /// <summary>Degrees from the middle within which a target counts as centred.</summary>
    const float CentredAngle = 0.1f;

    /// <summary>In a swell a target may never lie quite still in the middle.</summary>
    const float MaxSwingSeconds = 2;

    protected static readonly UIInteractablePart[] HelmControls =
        [UIInteractablePart.Forward, UIInteractablePart.Back, UIInteractablePart.Left, UIInteractablePart.Right];

    [Dependency] protected readonly AIService Bots = null!;
    [Dependency] protected readonly CameraInfoService Camera = null!;
    [Dependency] protected readonly CameraSwitchService Cameras = null!;
    [Dependency] protected readonly ShipMovementPanelSettings Helm = null!;
    [Dependency] protected readonly WeaponPanelSettings Weapons = null!;
    [Dependency] protected readonly LessonScreen Screen = null!;
    [Dependency] protected readonly IMessageSender MessageSender = null!;
    [Dependency] readonly AnnouncementService _AnnouncementService = null!;
    [Dependency] readonly TextHintService _TextHintService = null!;
    [Dependency] readonly GestureHintManager _GestureHintManager = null!;
    [Dependency] readonly IWindowsService _UIWindowsService = null!;
    [Dependency] readonly PlayerConfigs _PlayerConfigs = null!;
    [Dependency] readonly GameStateService _GameStateService = null!;

    Routine? _Prompting;

    /// <summary>Seconds for which a step that only speaks goes on after its last letter.</summary>
    public float WaitTime { get; init; } = 2;

    /// <summary>Seconds by which a prompt is delayed, so that the eye finds the announcement first.</summary>
    public float TextHintDelay { get; init; } = 0.8f;

    protected bool HasMatchBegun => _GameStateService.CurrentGameState is GameState.InProgress;
    protected Entity Ship => ShipOf(_PlayerConfigs.Players[0]);
    protected Entity ShipEngine => World.Get<ShipControlsData>(Ship).Engine;
    protected int SelectedGroup => World.Get<SelectedWeaponGroupData>(Ship).Id;

    /// <summary>The null entity once the enemy is sunk.</summary>
    protected Entity Enemy => Bot(EnemyNumber);
    protected Vector3 EnemyPosition => World.Get<TransformData>(Enemy).Position;

    public override void Initialize()
    {
        base.Initialize();
        UntilEnd(() =>
        {
            ClosePrompt();
            _AnnouncementService.CloseHint();
            Leave();
        });
    }

    /// <summary>Called once, when the step has run, however it ended.</summary>
    protected virtual void Leave() { }

    protected override void Teleport()
    {
        base.Teleport();
        Announce("BackOnCourse");
    }

    protected uint BotGameId(int number) => BotPlayer(number).Ships[0];

    /// <summary>The null entity while it is not afloat.</summary>
    protected Entity Bot(int number) => ShipOf(BotPlayer(number));

    protected void CallForBot(int number) =>
        MessageSender.SendMessage(new TutorialSpawnShipMessage { PlayerId = FirstTutorialShipGenerator.BotId(number) }, reliable: true);

    /// <summary>Whether the bot's ship has a marker and can be aimed at.</summary>
    protected void MarkBot(int number, bool marked)
    {
        Fire(new ShipStatusMarkerEnableSignal(BotGameId(number), marked));
        Fire(new ShipFocusEnableSignal(Bot(number), marked));
    }

    protected void StopShip() => TutorialTools.StopShip(World, ShipEngine);

    protected void Show(params UIPart[] parts) => Array.ForEach(parts, part => Fire(new SetUIPartStateSignal(part, true)));

    protected void Hide(params UIPart[] parts) => Array.ForEach(parts, part => Fire(new SetUIPartStateSignal(part, false)));

    protected void Unlock(params UIInteractablePart[] parts) =>
        Array.ForEach(parts, part => Fire(new SetUIPartInteractableStateSignal(part, true)));

    protected void Lock(params UIInteractablePart[] parts) =>
        Array.ForEach(parts, part => Fire(new SetUIPartInteractableStateSignal(part, false)));

    /// <param name="onHide">Called when it disappears by itself.</param>
    protected void Announce(string name, Action? onHide = null) => _AnnouncementService.ShowHint(name, onHide: onHide);

    /// <summary>Makes an announcement, and lasts until the player has had the time to read it.</summary>
    protected IEnumerator AnnounceAndWait(string name)
    {
        bool isPrinted = false;
        _AnnouncementService.ShowHint(name, onShow: () => isPrinted = true);
        yield return Wait.Until(() => isPrinted || _AnnouncementService.CurrentHint != name);
        yield return Wait.Seconds(WaitTime);
    }

    protected void Prompt(string name, IElement? control = null) => StartPrompt(name, control is null ? null : PointAt(control));

    /// <summary>A prompt whose pointer slides in the direction in which to turn the view.</summary>
    protected void PromptToLookAtEnemy(string name) => StartPrompt(name, SlideTowardsEnemy());

    protected void ClosePrompt()
    {
        _Prompting?.Stop();
        _TextHintService.CloseHint();
    }

    /// <summary>Outlines a control until it is stopped. A pointer would ask for a click, but the mouse turns the view.</summary>
    protected IEnumerator PointAt(IElement control)
    {
        try
        {
            Screen.Outlined = control;
            yield return Wait.Until(() => false);
        }
        finally
        {
            Screen.Outlined = null;
        }
    }

    /// <summary>Turns the camera smoothly until the target is in its middle.</summary>
    protected IEnumerator CentreOn(Func<Vector3> target)
    {
        for (float seconds = 0; seconds < MaxSwingSeconds; seconds += Clock.Current.DeltaTime)
        {
            if (TutorialTools.CheckCameraLookAtTarget(Camera, target(), CentredAngle, projected: true))
                break;
            float share = 1 - MathF.Pow(1 - SwingShare, Clock.Current.DeltaTime * 60);
            TutorialTools.LookAtDirection(Cameras, Vector3.Lerp(Camera.Forward, (target() - Camera.Position).Normalized(), share));
            yield return Wait.NextFrame;
        }
    }

    /// <summary>Like <see cref="CentreOn"/>, but the player cannot turn the view away until it is there.</summary>
    protected IEnumerator TurnViewTo(Func<Vector3> target)
    {
        try
        {
            Hide(UIPart.CameraInput);
            yield return CentreOn(target);
        }
        finally
        {
            Show(UIPart.CameraInput);
        }
    }

    /// <summary>Until the step ends, the player only has to press the buttons.</summary>
    protected void HoldCameraOnEnemy() => EachFrame(() =>
    {
        if (!Enemy.IsNull)
            TutorialTools.LookAtDirection(Cameras, TutorialTools.GetAutoAimPosition(EnemyPosition) - Camera.Position);
    });

    /// <summary>While the player cannot turn the view yet, it follows the bow.</summary>
    protected void HoldCameraAhead() => EachFrame(() =>
    {
        if (Ship.IsNull || Cameras.CurrentActiveArm is not { } arm)
            return;
        var (heading, elevation) = arm.GetCameraData();
        var bow = World.Get<TransformData>(Ship).Rotation.Forward().WithY(0);
        arm.ApplyCameraData(Vector3.Lerp(heading, bow, Math.Min(1, Clock.Current.DeltaTime)).Normalized(), elevation);
    });

    void StartPrompt(string name, IEnumerator? gesture)
    {
        ClosePrompt();
        _Prompting = Start(RunPrompt(name, gesture));
    }

    IEnumerator RunPrompt(string name, IEnumerator? gesture)
    {
        yield return Wait.Seconds(TextHintDelay);
        _TextHintService.ShowHint(name);
        yield return gesture;
    }

    IEnumerator SlideTowardsEnemy()
    {
        MovingHandHint? pointer = null;
        try
        {
            while (true)
            {
                // Gestures are above all windows, so this one makes way for the battle's menu.
                bool isWanted = !Enemy.IsNull && !_UIWindowsService.AnyWindow && !App.Current.Input.UsesGamepad;
                if (isWanted)
                {
                    pointer ??= ShowSlidingPointer();
                    pointer.UpdateTarget(TurnToEnemy().ClampLength(1));
                }
                else
                {
                    pointer?.Hide();
                    pointer = null;
                }

                yield return Wait.NextFrame;
            }
        }
        finally
        {
            pointer.IfAlive()?.Hide();
        }
    }

    /// <summary>Degrees to the right and up. A player may be looking down at the deck, with the enemy above the picture.</summary>
    Vector2 TurnToEnemy()
    {
        var way = (EnemyPosition - Camera.Position).Normalized();
        float right = Vectors.SignedAngle(Camera.Forward.WithY(0), way.WithY(0), Vectors.Up);
        return new Vector2(right, (MathF.Asin(way.Y) - MathF.Asin(Camera.Forward.Y)) * Maths.ToDegrees);
    }

    MovingHandHint ShowSlidingPointer() => (MovingHandHint)_GestureHintManager.ShowGesture(
        GestureTemplates.MovingHand, new Vector3(Screen.RectTransform.WorldRect.Center, 0));

    BasePlayerInfo BotPlayer(int number) => _PlayerConfigs.Players[number];

    Entity ShipOf(BasePlayerInfo player)
    {
        var ship = World.Find<GameEntityId>(player.Ships[0]);
        return World.Has<ShipTag>(ship) && !World.Has<DeadTag>(ship) ? ship : Entity.Null;
    }
}
