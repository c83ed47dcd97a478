using Quill.Services;
using Quill.Toolbox;
using Vantor.Controls;
using Vantor.Drawing;
using Zeph.Online;
using Zeph.Physics;
using Zeph.Toolbox.Components;

namespace Zeph.Net.Pawns;

/// <summary>
/// While the developers' overlay is open, a drag with the middle mouse button moves the player's ship to where the drag began, heading to
/// where it ended. Only works in battles against bots.
/// </summary>
public sealed class TeleportationService : ILoadableService, IUnloadableService
{
    /// <summary>A shorter drag leaves the ship its heading.</summary>
    const float MinArrowLength = 2;

    [Dependency] readonly World _World = null!;
    [Dependency] readonly VantorEventProvider _VantorEventProvider = null!;
    [Dependency] readonly MapBounds _MapBounds = null!;
    [Dependency] readonly LocalPlayerControlProvider _LocalPlayerControlProvider = null!;
    [Dependency] readonly OnlineSession _Session = null!;

    Vector3 _ClickPosition, _UpPosition;
    bool _AimActive;

    static App App => App.Current;

    public void Load()
    {
        if (_Session.Server is not null)
            return;
        _VantorEventProvider.OnUpdate += Update;
        _VantorEventProvider.OnGizmos += Draw;
        _VantorEventProvider.OnAppFocus += OnFocus;
    }

    public void Unload()
    {
        _VantorEventProvider.OnUpdate -= Update;
        _VantorEventProvider.OnGizmos -= Draw;
        _VantorEventProvider.OnAppFocus -= OnFocus;
    }

    void OnFocus(bool focused) => _AimActive = false;

    void Update()
    {
        var button = App.Input[MouseButton.Middle];
        if (!App.Interface.Overlay.IsOpen || PlaceUnderPointer() is not { } place)
            _AimActive = false;
        else if (button.WasPressed)
        {
            // Otherwise the free part of the screen would turn the camera with the same drag.
            App.Interface.Pointers.ReleaseAll();
            _AimActive = true;
            _ClickPosition = place;
            _UpPosition = place;
        }
        else if (_AimActive)
        {
            // The frame in which the button is let go counts too: a quick drag may have ended only then.
            _UpPosition = place;
            if (!button.IsDown)
                Teleport();
        }
    }

    void Teleport()
    {
        _AimActive = false;
        if (!_LocalPlayerControlProvider.TryGetLocalControlEntity(out var pawn) || !_World.Has<ShipTag>(pawn))
            return;
        var ahead = _UpPosition - _ClickPosition;
        _World.Create(new TeleportationData
        {
            TargetEntity = pawn,
            TargetPosition = _ClickPosition,
            TargetRotation = ahead.Length() > MinArrowLength ? Rotations.Look(ahead) : _World.Get<TransformData>(pawn).Rotation,
        });
    }

    /// <summary>On the water and within the map.</summary>
    Vector3? PlaceUnderPointer()
    {
        if (Camera.Main is not { } camera)
            return null;
        var ray = camera.ViewportRay(App.Input.MousePosition / App.ScreenSize);
        if (ray.DistanceTo(new Plane(Vector3.UnitY, 0)) is not (> 0 and var distance))
            return null;
        var place = ray.At(distance);
        var away = Vector3.Abs(place - _MapBounds.Center);
        return Math.Max(away.X, away.Z) < _MapBounds.GameBoundsSize ? place : null;
    }

    void Draw()
    {
        if (_AimActive)
            App.Graphics.DebugLines.Arrow(_ClickPosition + Vector3.UnitY, _UpPosition - _ClickPosition, Palette.Signal);
    }
}
