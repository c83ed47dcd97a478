using Vantor.Drawing;
using Zeph.Hud.Widgets;
using Zeph.Models;
using Zeph.Presentation.Visibility;
using Zeph.Rendering.Cameras;

namespace Zeph.Hud.Zooming;

/// <summary>
/// Builds the small picture of the player's ship that is shown while the view is zoomed past it: a second hull with a heading arrow, on a
/// layer that only a second camera sees.
/// </summary>
public static class ZoomPicture
{
    const string LayerName = "Data Buffer";
    const float Width = 292, Height = 200;

    /// <summary>The picture is drawn finer than it is shown, which smooths the masts.</summary>
    const int PixelsPerUnit = 2;

    /// <summary>In metres, for a hull of the view's reference length.</summary>
    const float ShaftLength = 3.5f, ShaftWidth = 1.1f, HeadLength = 2.6f, HeadWidth = 3.2f;

    static readonly Mesh _Head = Meshes.Patch("Arrowhead", 1, 1, (u, v) => (new Vector3((u - 0.5f) * (1 - v), 0, v), Vectors.Up));

    public static void Build(ZoomPawnOrientationPanel panel, MainCamera main)
    {
        var target = new RenderTarget((int)Width * PixelsPerUnit, (int)Height * PixelsPerUnit);
        var plate = panel.HudPlate(14).At(Anchor.BottomLeft, 40, 424).Sized(Width, Height);
        plate.Box("picture").Stretch(2).Add(new Image { Texture = target.Texture });

        uint layer = 1u << LayerTable.NumberOf(LayerName);
        main.Camera.Layers &= ~layer;
        var host = new SceneObject("ZoomCamera", main.Object);
        var camera = host.Add(new Camera
        {
            Target = target,
            Layers = layer,
            Background = Color.Clear,
            FieldOfView = 32,
            Shadows = false,
            PostProcessing = false,
            Enabled = false,
        });
        host.Add(new ZoomPawnOrientationCamera { Camera = camera, CameraPositionOffset = 30, CameraHeightOffset = 26 });
    }

    /// <summary>Adds hull and arrow to the view of a ship.</summary>
    public static void AddTo(SceneObject ship, ModelView model)
    {
        var root = Part("Orientation", ship, Vector3.Zero);
        var hull = Part("Hull", root, Vector3.Zero);
        var arrow = Part("Arrow", root, Vectors.Up);
        arrow.Add(new ZoomPawnOrientationConstraint());

        var shaft = Part("Shaft", arrow, Vector3.Zero);
        var bend = Part("Bend", shaft, Vectors.Forward * ShaftLength);
        var head = Part("Head", bend, Vectors.Forward * ShaftLength);
        var paint = new Material("Unlit");
        paint.Set("_Color", Palette.Signal.ToLinear());
        paint.Set("_Emission", 3f);
        Paint(shaft, Meshes.Plane, ahead: ShaftLength / 2, ShaftWidth, ShaftLength);
        Paint(head, Meshes.Plane, ahead: -ShaftLength / 2, ShaftWidth, ShaftLength);
        Paint(head, _Head, ahead: 0, HeadWidth, HeadLength);

        var bones = new ZoomPawnOrientationArrow { _Bone0 = shaft.Transform, _Bone1 = bend.Transform, _Bone2 = head.Transform };
        root.Active = false;
        ship.Add(new ZoomPawnOrientationView
        {
            _Hull = () => model.Object.Get<MeshRenderer>()?.Mesh,
            _OrientationViewRoot = root,
            _OrientationScaleRoot = hull.Transform,
            _OrientationViewMeshFilter = hull.Add(new MeshRenderer { Material = NewHullPaint(), CastsShadows = false }),
            _OrientationArrow = arrow.Add(bones),
        });

        void Paint(SceneObject bone, Mesh mesh, float ahead, float width, float length)
        {
            var piece = Part("Piece", bone, Vectors.Forward * ahead);
            piece.Transform.LocalScale = new Vector3(width, 1, length);
            piece.Add(new MeshRenderer { Mesh = mesh, Material = paint, CastsShadows = false });
        }
    }

    /// <summary>The hull glows a little, or a black submarine would be lost on the dark plate.</summary>
    static Material NewHullPaint()
    {
        var paint = new Material("Lit");
        paint.Set("_Color", Color.White);
        paint.Set("_Glow", new Vector3(0.22f, 0.3f, 0.36f));
        return paint;
    }

    static SceneObject Part(string name, SceneObject parent, Vector3 place)
    {
        var part = new SceneObject(name, parent) { Layer = LayerTable.NumberOf(LayerName) };
        part.Transform.LocalPosition = place;
        return part;
    }
}
