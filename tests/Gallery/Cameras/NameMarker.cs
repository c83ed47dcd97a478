/*
 * Puts a ship's name and a dot above it on the screen. The provider sits on the ship, decides
 * whether the marker shows and refreshes its data; the widget, built from a template, writes the
 * caption into its label.
 */
using Quill.UI.Interpolators;
using Quill.UI.Markers;
using Vantor.Drawing;
using Vantor.Interface;
using Zeph.CameraControl;

namespace Zeph.Gallery.Cameras;

sealed class NameMarkerData : MarkerData
{
    public string Caption { get; set; } = "";
}

/// <summary>Names a ship that is in front of the camera and not the one followed.</summary>
sealed class NameMarkerProvider : MarkerProvider<NameMarkerWidget, NameMarkerData>
{
    public required string Caption { get; init; }
    public required float Above { get; init; }
    public required UnitCameraTargetView Unit { get; init; }

    protected override bool GetVisibility() =>
        !Unit.IsCameraTarget && Camera.Main?.Transform is { } eye && Vector3.Dot(eye.Forward, Transform.Position - eye.Position) > 0;

    protected override void RefreshData(NameMarkerData data) =>
        (data.WorldPosition, data.Caption) = (Transform.Position + Vectors.Up * Above, Caption);
}

sealed class NameMarkerWidget : MarkerWidget<NameMarkerData>
{
    public required Text Name { get; init; }

    /// <summary>
    /// Created at the first read and then kept, since an initializer couldn't pass this.
    /// </summary>
    protected override MarkerWidgetAnimationProcessor AnimationProcessor => field ??= new UIInterpolatorAnimationProcessor(this);

    protected override void HandleData(NameMarkerData data) => Name.Literal = data.Caption;

    [Template(MarkerService.Folder + "/GalleryName")]
    static SceneObject Build()
    {
        var root = Ui.Root("NameMarker").At(Anchor.Center, 0, 0, pivot: Anchor.Bottom).AsColumn(4, across: Align.Center);
        // Starts empty; HandleData fills it in.
        var name = root.Label("", TextStyle.Row).Rimmed();
        root.Disc(Palette.Signal, 8);
        UIFade.AddTo(root, Motion.PanelIn);
        return root.Add(new NameMarkerWidget { Name = name }).Object;
    }
}
