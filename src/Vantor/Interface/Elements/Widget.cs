namespace Vantor.Interface;

/// <summary>Anything that has a rectangle: the kit places these elements and builds inside them.</summary>
public interface IElement
{
    RectTransform RectTransform { get; }
}

/// <summary>A component of the interface. Its object must have a <see cref="Interface.RectTransform"/>.</summary>
public abstract class Widget : Component, IElement
{
    public RectTransform RectTransform => Transform as RectTransform
        ?? throw new InvalidOperationException($"{this} needs a rectangle: make its object with Ui.Box.");

    protected InterfaceLayer Layer => App.Interface;

    /// <summary>Real seconds of this frame: the interface goes on moving while the game is paused.</summary>
    protected float FrameSeconds => App.Clock.RealDeltaTime;
}
