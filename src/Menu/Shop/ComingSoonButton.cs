using Quill.Signals;
using Vantor.Interface;
using VantorDI;
using Zeph.Signals;

namespace Zeph.Shop;

/// <summary>Added to the button of something that is not there yet, it lets a click say so.</summary>
public sealed class ComingSoonButton : Component
{
    /// <summary>Says what the player has to do for it. Without this it is only a matter of time.</summary>
    public Func<string>? Condition { get; init; }

    protected override void OnCreated() => Object.Get<Button>()!.Clicked += Answer;

    void Answer()
    {
        var signals = ContainerHolder.Container.Require<SignalBus>();
        if (Condition is null)
            signals.FireSignal(new ComingSoonSignal());
        else
            signals.FireSignal(new RequirementsNotPassSignal(Condition()));
    }
}
