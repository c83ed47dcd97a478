using Quill.Signals;
using Vantor.Drawing.Effects;
using Zeph.Signals;

namespace Zeph.Rendering.Effects;

/// <summary>Clears an effect's particles when a world ends: pools outlive scenes, and no battle's smoke may hang over the port.</summary>
public sealed class StopPlayOnWorldDispose : Component
{
    SignalBus? _SignalBus;

    protected override void OnCreated()
    {
        _SignalBus = ContainerHolder.Container.Resolve<SignalBus>();
        _SignalBus?.Subscribe<WorldDisposeSignal>(_ => Clear(), this);
    }

    protected override void OnDestroyed() => _SignalBus?.UnSubscribeFromAll(this);

    void Clear()
    {
        foreach (var system in Object.FindAll<ParticleSystem>(Scope.Descendants))
            system.Stop(clear: true);
    }
}
