using Quill.Services;
using Quill.Signals;
using Vantor.Entities;
using VantorDI;
using Zeph.Core;
using Zeph.Signals;

namespace Zeph.Match;

/// <summary>Tells the interface which entity the camera follows.</summary>
public sealed class CameraTargetProvider : ILoadableService, IUnloadableService
{
    [Dependency] readonly SignalBus _SignalBus = null!;
    [Dependency] readonly World _World = null!;

    Entity _LocalControlEntity;

    public void Load() => _SignalBus.Subscribe<ChangeCameraTargetFinishSignal>(signal => _LocalControlEntity = signal.Target, this);

    public void Unload() => _SignalBus.UnSubscribeFromAll(this);

    public bool TryGetCameraTargetEntity(out Entity entity)
    {
        if (_World.IsDisposed || !_World.Has<CameraTargetTag>(_LocalControlEntity))
            _LocalControlEntity = default;
        entity = _LocalControlEntity;
        return entity != default;
    }
}
