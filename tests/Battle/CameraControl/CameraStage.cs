/*
 * Sets up the cameras with a container, world and signal bus of their own. Open makes these
 * current, loads the early services, builds the scene from a template, and then loads the services
 * that come after the scene. Units join through AddUnit, Follow and Choose speak to the services
 * by signals, and each late frame updates the units' views. OnDestroyed unloads, disposes the
 * world and gives the former container back.
 */
using Quill.Protocol;
using Quill.Protocol.Snapshots;
using Quill.Signals;
using Quill.Toolbox;
using Quill.UI.Markers;
using Vantor.Entities;
using VantorDI;
using Zeph.Audio;
using Zeph.CameraControl;
using Zeph.Core;
using Zeph.Hosting;
using Zeph.Hud;
using Zeph.Items;
using Zeph.Match;
using Zeph.Net;
using Zeph.Net.Pawns;
using Zeph.Rendering.Cameras;
using Zeph.Signals;
using Zeph.Toolbox;
using Zeph.UI;
using Zeph.Weapons;

namespace Zeph.Tests.CameraControl;

/// <summary>A battle's cameras, screens and their services around units that are moved by hand; for tests and the gallery.</summary>
[ExecutionOrder(1)] // after the marker canvas has registered
sealed class CameraStage : Component
{
    readonly List<BaseCameraTargetView> _Views = [];
    /// <summary>
    /// The container that was current before Open; OnDestroyed puts it back, so that code outside
    /// the stage finds its own services again.
    /// </summary>
    Container _Before = null!;

    public Container Container { get; } = new();
    public World World { get; } = new();
    public SignalBus Bus { get; } = new();
    public ChosenWeapon Weapon { get; } = new();
    public MainCamera Main { get; private set; } = null!;
    /// <summary>
    /// Looked up on each use, because choosing a weapon may change the active arm. The cast throws
    /// if an arm of another class is active.
    /// </summary>
    public CameraArm Arm => (CameraArm)Get<CameraSwitchService>().CurrentActiveArm!;

    public static CameraStage Open(SceneObject parent, Func<Vector2, float>? ground = null, Action<Container>? register = null)
    {
        var stage = new SceneObject("CameraStage", parent).Add(new CameraStage());
        stage._Before = ContainerHolder.Container;
        // The container and the world become current before the services and the scene are made,
        // so that whatever looks them up while it is built finds those of this stage.
        ContainerHolder.Container = stage.Container;
        World.Current = stage.World;
        register?.Invoke(stage.Container);
        stage.LoadEarlyServices();
        new Template("CameraStage", () => BuildScene(ground)).Instantiate(stage.Object);
        // The camera comes with the scene, so it can be fetched only after the template has been
        // instantiated.
        stage.Main = stage.Get<MainCamera>();
        stage.LoadLateServices();
        return stage;
    }

    public T Get<T>() where T : class => Container.Require<T>();

    public T Load<T>() where T : class, new() => Container.RegisterAndLoadService(new T());

    /// <summary>Gives the object an entity and the parts that let the camera follow it.</summary>
    public UnitCameraTargetView AddUnit(SceneObject root, float length = 20, PawnType type = PawnType.Ship, byte team = 0)
    {
        // Ids count from 1 in the order of adding, and views are not removed, so no two units of a
        // stage share one.
        var entity = World.Create(new GameEntityId { Id = (uint)_Views.Count + 1 });
        World.Add(entity, new PawnTypeData(type, default));
        World.Add(entity, new TeamData { TeamID = team });
        var view = CameraTargets.AddUnit(root, type, length);
        // The view is bound last, when the entity already has its type and team.
        view.InitializeView(World, entity);
        _Views.Add(view);
        return view;
    }

    public void Follow(ICameraTargetView unit, float delay = 0) =>
        Bus.FireSignal(new ChangeCameraTargetIntentionSignal(unit.GameId, delay, MaxLifetime: 1));

    public void Enter(GameState state, int? start = null) =>
        Get<GameStateService>().ReceiveSnapshotDataUpdate(new GameStateSnapshot { GameState = state, GameStartTimestamp = start }, 0);

    /// <summary>Selects a weapon group with this crosshair on the unit.</summary>
    public void Choose(ICameraTargetView unit, CrosshairType crosshair)
    {
        // Each call makes a new group. It is set before the signal goes out, because listeners
        // that ask for the selected weapon get it from here.
        Weapon.Group = World.Create(new CrosshairTypeData { Crosshair = crosshair });
        World.Add(Weapon.Group, new WeaponRangeData { MinRange = 40, MaxRange = 200 });
        Bus.FireSignal(new ChangeWeaponSocketSignal(unit.GameId));
    }

    protected override void OnFirstFrame() => Get<MarkerService>().InitializeCanvases();

    protected override void OnLateFrame()
    {
        foreach (var view in _Views)
            view.UpdateView(World, view.Entity);
    }

    protected override void OnDestroyed()
    {
        // The signal and the two Unload calls come before the world is disposed, so that whoever
        // lets go of entities still finds it.
        Bus.FireSignal(new WorldDisposeSignal());
        Get<CameraSwitchService>().Unload();
        Get<CameraWaterImmersingService>().Unload();
        World.Dispose();
        ContainerHolder.Container = _Before;
    }

    static SceneObject BuildScene(Func<Vector2, float>? ground)
    {
        var root = new SceneObject("Scene");
        new MainCamera(root);
        root.Add(new CameraUpdatePoint());
        CameraRig.Build(root, CameraConfig.Shipped.Battle, ground);
        BattleScreen.Build(root);
        List<ISceneSetting> settings = [];
        // Inactive objects are searched as well, so that the settings of hidden parts of the
        // screen are registered too.
        root.FindAll(settings, Scope.Descendants, inactiveToo: true);
        settings.ForEach(SceneSettingsContainer.Register);
        return root;
    }

    void LoadEarlyServices()
    {
        // Weapon is registered under its base class, so that services which ask for the selected
        // weapon get the one that Choose has set.
        Container.RegisterInstance(Container).RegisterInstance(World).RegisterInstance(Bus)
            .RegisterInstance(Object.Add(new VantorEventProvider()))
            .RegisterInstance(new PlayerIdsService())
            .RegisterInstance<PawnSelectedWeaponSocketService>(Weapon)
            .RegisterInstance<IDefaultCameraModeProvider>(new GameDefaultCameraModeProvider())
            .RegisterAndLoadService(new MarkerService(UpdateMode.Manual));
        Load<AudioMixerService>();
        Load<HealthService>();
        Load<CameraSwitchService>();
        Load<ImpactFeedbackService>();
        Load<GameStateService>();
    }

    void LoadLateServices()
    {
        // The same instance is registered a second time under its base class, so both lookups lead
        // to one service.
        Container.RegisterInstance<UIPanelService>(Load<GameUIService>());
        Load<GamePanelSwitcherService>();
        Load<PlayersGameStatesService>();
        Container.RegisterInstance<IPlayerGameState>(Load<LocalPlayerGameStateService>());
        Load<DamageImpactFeedbackService>();
        Load<CameraArmUpdateService>();
        Load<CameraInfoService>();
        Load<CamrigEventsService>();
        Load<ChangeCameraTargetService>();
        Load<CameraWaterImmersingService>();
        // The switch service is loaded early but initialized last, once the scene and the other
        // services are there.
        Get<CameraSwitchService>().Initialize();
    }

    public sealed class ChosenWeapon : PawnSelectedWeaponSocketService
    {
        public Entity Group { get; set; }

        /// <summary>
        /// The answer is the same for every pawn, and false until Choose has set a group.
        /// </summary>
        public override bool TryGetSelectedWeaponSocket(uint pawnGameId, out Entity socket)
        {
            socket = Group;
            return !socket.IsNull;
        }
    }
}
