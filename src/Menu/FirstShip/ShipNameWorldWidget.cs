using Vantor.Drawing;
using Zeph.Items;
using Zeph.Items.Records;
using Zeph.Models.Shapes;
using static Zeph.Localization.Constants.SharedStringKeys;

namespace Zeph.FirstShip;

/// <summary>A ship's name, which floats above her mast.</summary>
public sealed class ShipNameWorldWidget : Widget
{
    /// <summary>The name appears slowly, while the camera draws back, and is gone before the camera is near.</summary>
    const float FadeInSeconds = 1.6f, FadeOutSeconds = 0.3f;

    const float StalkLength = 30;

    bool _IsWanted;

    public ShipNameWorldWidget(IElement screen, string modelId, Transform ship)
    {
        screen.Column(4, across: Align.Center).At(Anchor.BottomLeft, pivot: Anchor.Bottom).Named(modelId).Add(this);
        this.Label("", TextStyle.ScreenTitle).Says(GetItemNameKey(modelId)).Rimmed();
        this.Plate(Color.White.WithAlpha(0.8f)).BlendedTo(Color.White.WithAlpha(0)).Sized(2, StalkLength);
        Ship = ship;
        Height = new ShipLayout(ItemCatalogue.Shipped.Get<ShipItem>(modelId).Model).Height;
        Group = this.Add(new CanvasGroup { Alpha = 0, BlocksPointer = false });
    }

    public Transform Ship { get; }

    /// <summary>Metres above the water.</summary>
    public float Height { get; }

    public CanvasGroup Group { get; }

    public void SetShowStatus(bool show) => _IsWanted = show;

    protected override void OnLateFrame()
    {
        if (Camera.Main is not { } camera || !Ship.Object.IsAlive())
            return;

        // The name does not rise and fall with the waves.
        var seen = camera.WorldToViewport(Ship.Position.WithY(Height));
        Transform.Position = new Vector3(new Vector2(seen.X, seen.Y) * App.ScreenSize, 0);
        float step = FrameSeconds / (_IsWanted ? FadeInSeconds : FadeOutSeconds);
        var area = RectTransform.WorldRect;
        var window = new Rect(0, 0, App.ScreenSize.X, App.ScreenSize.Y);
        bool isInView = seen.Z > 0 && window.Contains(area.Min) && window.Contains(area.Max);
        Group.Alpha = isInView ? Maths.MoveTowards(Group.Alpha, _IsWanted ? 1 : 0, step) : 0;
    }
}
