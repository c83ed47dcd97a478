namespace Vantor.Interface;

/// <summary>
/// Cancels the mirroring of the screen for everything below it: for the sea, its chart and the controls that steer by them. The rectangle's
/// pivot must lie in its middle.
/// </summary>
public sealed class KeepsSides : Widget
{
    protected override void OnFrame()
    {
        RectTransform.IsTurnedRound = Layer.ReadsFromRight;
        Transform.LocalScale = new Vector3(Layer.ReadsFromRight ? -1 : 1, 1, 1);
    }
}
