using System.Collections;
using System.Collections.Immutable;
using Quill.Composition;
using Quill.Protocol.Snapshots;
using Quill.Services;
using Quill.Signals;
using Vantor.Drawing;
using Vantor.Drawing.Outdoors;
using Vantor.Entities;
using VantorDI;
using Zeph.Audio;
using Zeph.Border;
using Zeph.CameraControl;
using Zeph.Contexts;
using Zeph.Core;
using Zeph.Items;
using Zeph.Items.Records;
using Zeph.Lifecycle.Solo;
using Zeph.Match;
using Zeph.Models.Land;
using Zeph.Physics;
using Zeph.Signals;

namespace Zeph.TestSail;

/// <summary>
/// A test drive without a room: the player's ship at the harbour's berth, a few others outside, and all that the player can do with
/// them besides steering. <see cref="SailScreen"/> shows it.
/// </summary>
public sealed class TestSailService : ILoadableService, IUnloadableService
{
    public const int FullAhead = 2, Astern = -1;

    /// <summary>A ship that is longer than so many metres lies further out, or its camera would stand among the cranes.</summary>
    const float LongestAtBerth = 21;

    [Dependency] readonly SignalBus _SignalBus = null!;
    [Dependency] readonly World _World = null!;
    [Dependency] readonly SoloBattle _Battle = null!;
    [Dependency] readonly GameStateService _GameState = null!;
    [Dependency] readonly TestSailConfig _Config = null!;
    [Dependency] readonly MapBoundsRoot _Bounds = null!;
    [Dependency] readonly GameStartParameters _Parameters = null!;
    [Dependency] readonly TestDriveService _TestDrive = null!;
    [Dependency] readonly CompositionRoot _CompositionRoot = null!;
    [Dependency] readonly ToMenuSwitchContextService _ToMenu = null!;
    [Dependency] readonly CameraSwitchService _Cameras = null!;

    SailScreen _Screen = null!;

    public event Action<TargetShip>? Rammed, Sank;

    public World World => _World;
    public MapBoundsRoot Bounds => _Bounds;
    public MapLayout Map { get; private set; } = null!;
    public ShipItem Item { get; private set; } = null!;
    public ImmutableArray<TargetShip> Targets { get; private set; } = [];

    /// <summary>Afloat or a wreck. Between two ships, and when the wreck is gone, it does not exist.</summary>
    public Entity OwnShip { get; private set; }

    /// <summary>From the death of the player's ship until they take a new one.</summary>
    public bool IsLost { get; private set; }
    public ShipReadings? Readings => _World.IsDisposed ? null : ShipReadings.Of(_World, OwnShip);

    /// <summary>False while the map is still loading, and once the player has left.</summary>
    public bool IsOpen => !_CompositionRoot.SwitchInProgress;

    /// <summary>The order on the engine telegraph, from <see cref="Astern"/> to <see cref="FullAhead"/>.</summary>
    public int Gear
    {
        get => _World.TryGet(OwnShip, out ShipControlsData controls) ? (int)_World.Get<Engine>(controls.Engine).SelectedGear : 0;
        set
        {
            if (_World.TryGet(OwnShip, out ShipControlsData controls))
                _World.Get<Engine>(controls.Engine).SelectedGear = Math.Clamp(value, Astern, FullAhead);
        }
    }

    public SailWeather Weather
    {
        get => _TestDrive.Weather;
        set
        {
            _TestDrive.Weather = value;
            if (Seascape.Current is { } seascape && Mood.Load(value.Mood) is var mood && mood != seascape.Mood)
                seascape.Mood = mood;
        }
    }

    /// <summary>The ship afloat under the middle of the view; a player without a ship sights none.</summary>
    public TargetShip? Sighted => !IsLost && Camera.Main is { } camera ? Sight.Pick(Targets, camera.Transform) : null;

    MapPlace Berth => Map.Harbours[0].Berth;

    public void Load()
    {
        Map = MapLayout.Load($"{_Parameters.Scene}");
        Item = ItemCatalogue.Shipped.Get<ShipItem>(_TestDrive.TestingShipModel);
        Targets = [.. _Config.Targets.Select(plan => new TargetShip(plan, Berth, _Config, _World, _Battle))];
        Weather = _TestDrive.Weather;
        _Screen = SailScreen.Build(this);
        _Screen.Object.Add(new SeaAmbience());

        _SignalBus.Subscribe<LoadGameSceneSignal>(_ => Begin(), this);
        _SignalBus.Subscribe<SpawnSignal>(OnSpawn, this);
        _SignalBus.Subscribe<DeadSignal>(OnDeath, this);
        _SignalBus.Subscribe<DamageSignal>(OnDamage, this);
    }

    public void Unload()
    {
        _SignalBus.UnSubscribeFromAll(this);
        App.Current.Frame -= Update;
    }

    /// <summary>Puts a new ship at the berth in place of the one that the player has, be it afloat or a wreck.</summary>
    public void TakeShip(ShipItem ship)
    {
        (Item, _TestDrive.TestingShipModel, IsLost) = (ship, ship.Id, false);
        var place = Berth.Moved(new Vector2(0, Maths.AtLeast(ship.Model.Length - LongestAtBerth, 0)));
        _Battle.SpawnPlayer(ship, place.Position, place.Rotation);
    }

    /// <summary>Does nothing while the last order is still being carried out, or the air is too low.</summary>
    public void ToggleDive()
    {
        var ship = _Battle.PlayerShip;
        if (_World.TryGet(ship, out ShipDiveData dive) && dive.Timer.Completed && !_World.IsEnabled<LockDiveTag>(ship))
            _World.Get<ShipDiveData>(ship).Dive = !dive.Dive;
    }

    public void HitSighted()
    {
        if (Sighted is { } target && Readings is { } own)
            Hit(target.Entity, target.Item, from: own.Position);
    }

    /// <summary>On the side that the player looks at.</summary>
    public void HitOwnShip() => Hit(OwnShip, Item, from: Camera.Main?.Transform.Position ?? default);

    public void ReturnToPort()
    {
        if (IsOpen)
            _ToMenu.ReturnToPort();
    }

    void Begin()
    {
        _GameState.ReceiveSnapshotDataUpdate(new GameStateSnapshot { GameState = GameState.InProgress }, timestamp: 0);
        TakeShip(Item);
        foreach (var target in Targets)
            target.Launch();
        App.Current.Frame += Update;
    }

    void Update()
    {
        if (_World.IsDisposed)
            return;
        foreach (var target in Targets)
            target.Update(App.Current.Clock.DeltaTime);
    }

    void OnSpawn(SpawnSignal spawn)
    {
        Targets.FirstOrDefault(target => target.AwaitedId == spawn.GameId)?.Arrive(spawn.Entity);
        if (spawn.GameId != SoloBattle.PlayerShipId)
            return;
        OwnShip = spawn.Entity;
        if (_TestDrive.Departure.Ahead)
            Gear = FullAhead;
        _Screen.Start(LookAside(spawn.Entity, _TestDrive.Departure.Look ?? _Config.Look));
        _TestDrive.Departure = default;
    }

    IEnumerator LookAside(Entity ship, float degrees)
    {
        while (ship == OwnShip && _Cameras.CurrentActiveArm?.ArmTarget?.Entity != ship)
            yield return null;
        if (ship == OwnShip && _Cameras.CurrentActiveArm is { } arm)
            arm.ApplyCameraData(Rotations.Euler(0, Berth.Heading + degrees, 0).Forward(), arm.GetCameraData().AngleY);
    }

    void OnDeath(DeadSignal death)
    {
        IsLost |= death.Entity == OwnShip;
        Announce(Sank, death.Entity);
    }

    // A shell's damage names the shell as its source; only a ram names the ship itself.
    void OnDamage(DamageSignal damage)
    {
        if (damage.SourceId == SoloBattle.PlayerShipId)
            Announce(Rammed, _World.Find<GameEntityId>(damage.TargetId));
    }

    void Announce(Action<TargetShip>? news, Entity ship)
    {
        if (Targets.FirstOrDefault(target => target.Entity == ship) is { } target)
            news?.Invoke(target);
    }

    void Hit(Entity entity, ShipItem item, Vector3 from)
    {
        if (ShipReadings.Of(_World, entity) is not { IsSunk: false } ship)
            return;
        var hull = item.Model;
        var seen = ship.Rotation.Inverse().Rotate(from - ship.Position).WithY(0).Normalized();
        var place = new Vector3(seen.X < 0 ? -hull.Beam / 2 : hull.Beam / 2, hull.Freeboard / 2, seen.Z * hull.Length / 4);
        _Battle.Hit(entity, MathF.Ceiling(ship.Health.MaxHealth * _Config.HitShare), ship.Position + ship.Rotation.Rotate(place));
    }
}
