using Quill.Signals;
using Vantor.Interface;
using VantorDI;
using Zeph.Signals;

namespace Zeph.Shop;

/// <summary>Added to the button of something that is not there yet, it lets a click say so.</summary>
public sealed class ComingSoonButton : Component
{
    protected override void OnCreated() =>
        Object.Get<Button>()!.Clicked += () => ContainerHolder.Container.Require<SignalBus>().FireSignal(new ComingSoonSignal());
}
