namespace Vantor.Interface;

/// <summary>
/// Leaves right on the right below it when the screen around it is mirrored: for the sea, its chart and whatever steers by them.
/// The rectangle's pivot must lie in its middle.
/// </summary>
public sealed class KeepsSides : Widget
{
    protected override void OnFrame()
    {
        RectTransform.IsTurnedRound = Layer.ReadsFromRight;
        Transform.LocalScale = new Vector3(Layer.ReadsFromRight ? -1 : 1, 1, 1);
    }
}
