using Quill.Services;
using Quill.Signals;
using Quill.Toolbox;
using Zeph.Air;
using Zeph.Core;
using Zeph.Lifecycle;

namespace Zeph.Match;

/// <summary>
/// Moves the camera's tags from one unit to another on request. With a delay the camera sets off at once and the tag follows.
/// </summary>
public sealed class ChangeCameraTargetService : ILoadableService, IUnloadableService
{
    static readonly Query _Living = Query.All<GameEntityId>().None<DeadTag>();

    [Dependency] readonly SignalBus _SignalBus = null!;
    [Dependency] readonly VantorEventProvider _VantorEventProvider = null!;
    [Dependency] readonly LocalPlayerGameStateService? _LocalPlayerGameStateService;
    [Dependency] readonly World _World = null!;

    ChangeCameraTargetDescriptor? _CurrentDescriptor;

    /// <summary>The game id of the unit that is to be followed next; null while there is no change.</summary>
    public uint? WantedId => _CurrentDescriptor?.GameIdToCameraTarget;

    public void Load()
    {
        _SignalBus.Subscribe<ChangeCameraTargetIntentionSignal>(OnIntention, this);
        _SignalBus.Subscribe<WorldDisposeSignal>(_ => Unload(), this);
        _VantorEventProvider.OnUpdate += Update;
        _LocalPlayerGameStateService?.Inject(this);
    }

    public void Unload()
    {
        _VantorEventProvider.OnUpdate -= Update;
        _SignalBus.UnSubscribeFromAll(this);
    }

    public bool IsTransitionTo(Entity entity) => _CurrentDescriptor is { HasTarget: true } change && change.Target == entity;

    void OnIntention(ChangeCameraTargetIntentionSignal intention)
    {
        if (_CurrentDescriptor is { } replaced)
            Drop(replaced);
        _CurrentDescriptor = new ChangeCameraTargetDescriptor(intention.GameIdToCameraTarget, _World.First<CameraTargetTag>())
        {
            Target = FindLiving(intention.GameIdToCameraTarget),
            Delay = intention.Delay,
            LifeTime = intention.MaxLifetime,
        };
    }

    void Update()
    {
        if (_CurrentDescriptor is not { } change)
            return;
        float seconds = Clock.Current.DeltaTime;
        change.Delay -= seconds;
        if (!change.HasTarget)
            change.Target = FindLiving(change.GameIdToCameraTarget);

        if (!change.HasTarget)
            WaitForTarget(change, seconds);
        else if (!_World.Exists(change.Target))
            Drop(change);
        else if (change.Delay <= 0)
            Switch(change);
        else if (!change.DelaySwitchHandled && !AwaitsTakeOff(change.Target))
            Mark(change);
    }

    void WaitForTarget(ChangeCameraTargetDescriptor change, float seconds)
    {
        if (change.Delay > 0)
            return;
        change.LifeTime -= seconds;
        if (change.LifeTime <= 0)
            Drop(change);
    }

    bool AwaitsTakeOff(Entity unit) => _World.IsEnabled<TakeOffData>(unit) && !_World.Get<TakeOffData>(unit).SetOnStart;

    void Mark(ChangeCameraTargetDescriptor change)
    {
        _World.Add<DesiredCameraTargetTag>(change.Target);

        // The player may have called the camera back to the unit that it was about to leave.
        if (_World.Exists(change.PreviousControlled) && change.PreviousControlled != change.Target)
            _World.Add<PrepareToLoseCameraTargetTag>(change.PreviousControlled);
        change.DelaySwitchHandled = true;
    }

    void Switch(ChangeCameraTargetDescriptor change)
    {
        // Dropped before the signal, whose listeners may ask for the next change.
        Drop(change);
        RemoveTag<CameraTargetTag>(change.PreviousControlled);
        _World.Add<CameraTargetTag>(change.Target);
        _SignalBus.FireSignal(new ChangeCameraTargetFinishSignal(change.GameIdToCameraTarget, change.Target));
    }

    void Drop(ChangeCameraTargetDescriptor change)
    {
        RemoveTag<DesiredCameraTargetTag>(change.Target);
        RemoveTag<PrepareToLoseCameraTargetTag>(change.PreviousControlled);
        _CurrentDescriptor = null;
    }

    void RemoveTag<T>(Entity entity) where T : IEntityData
    {
        if (_World.Has<T>(entity))
            _World.Remove<T>(entity);
    }

    /// <summary>A wreck keeps its id while its successor already sails.</summary>
    Entity FindLiving(uint gameId) => _World.FindAmong(_Living, gameId);

    sealed class ChangeCameraTargetDescriptor(uint gameId, Entity previous)
    {
        public uint GameIdToCameraTarget => gameId;
        public Entity PreviousControlled => previous;
        public Entity Target { get; set; }
        public float Delay { get; set; }
        public float LifeTime { get; set; }
        public bool DelaySwitchHandled { get; set; }
        public bool HasTarget => Target != default;
    }
}
