using Quill.Signals;

namespace Zeph.Shop;

/// <summary>Makes the button of something that is not available yet say so when it is clicked.</summary>
public sealed class ComingSoonButton : Component
{
    /// <summary>Says what the player has to do to unlock it. If null, it is announced for later.</summary>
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
