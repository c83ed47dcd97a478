/*
 * Draws range rings, an aiming line and labels on a canvas lying on the water, and a small panel
 * of pictures on the screen. OnCreated builds both; OnFrame then turns the arc and the aim
 * together by the game clock. In the panel, a second camera's picture is shown through a render
 * target, and a plate uses its own material with vertex data from ShareOfRect.
 */
using Vantor.Drawing;
using Vantor.Interface;
using Zeph.Gallery.Models;
using Zeph.Items;

namespace Zeph.Gallery.Interface;

[GalleryScene("world-canvas", "rings, lines and figures on the water; on the screen a camera's picture, nine slices and a custom shader")]
sealed class WorldCanvasScene : SeaScene
{
    Ring _Arc = null!;
    RectTransform _Aim = null!;

    protected override void OnCreated()
    {
        Open(new Vector3(0, 26, -46), new Vector3(0, 0, -1), 40);
        Launch(ShipRoster.Require("tarrick"), Vector3.Zero, 60, 0);

        // At 0.05 metres a unit, the canvas of 1100 units covers 55 metres.
        var water = Ui.OnWater("Ranges", new Vector2(1100), metresPerUnit: 0.05f, Object).With(canvas => canvas.PixelsPerUnit = 1.5f);
        water.Transform.Position = new Vector3(0, 0.5f, 0);
        water.Ring(900, 5, Palette.Signal).With(ring => (ring.Pieces, ring.Gap) = (60, 0.4f));
        water.Ring(520, 4, Palette.Warn);
        _Arc = water.Ring(880, 330, Color.White.WithAlpha(0.3f)).With(arc => (arc.Sweep, arc.Fade) = (40, 0.85f));
        _Aim = water.Box("aim");
        _Aim.Plate(Color.White, Contour.Round).At(Anchor.Center, 0, 270).Sized(4, 320);
        _Aim.Icon("torpedo", 64, Color.White).At(Anchor.Center, 0, 490).Turned(-90);
        water.Label("8.4 km", TextStyle.Figure(44), Palette.Signal).Rimmed().At(Anchor.Center, 0, -405);
        water.Label("Seen from here", TextStyle.WindowTitle, Palette.Warn).Rimmed().At(Anchor.Center, 0, -290);
        BuildPictures(Ui.Screen("Pictures", parent: Object).Panel().At(Anchor.TopLeft, 40, 24).Sized(320, 0).AsColumn(12, 16));
    }

    protected override void OnFrame()
    {
        // Ten degrees a second from 80. The arc starts half its sweep earlier, so its middle stays
        // on the aim: at time 0 it runs from 60 to 100.
        float bearing = 80 + 10 * (float)App.Clock.GameTime;
        _Arc.From = bearing - _Arc.Sweep / 2;
        _Aim.Turned(bearing);
    }

    void BuildPictures(Shape panel)
    {
        // The target has twice the window's 288 by 162 in each direction, so the picture keeps its
        // shape and has detail to spare.
        var above = new SceneObject("From the bow", Object).Add(new Camera { Target = new RenderTarget(576, 324, TextureFormat.Srgba8) });
        above.Transform.Position = new Vector3(15, 3, -5);
        above.Transform.LookAt(Vector3.UnitY);
        var window = panel.Box().Sized(288, 162).Add(new Mask { Radius = Metrics.ButtonCorner });
        window.Box().Stretch().Add(new Image { Texture = above.Target!.Texture });

        var plate = panel.Plate(Palette.Paid, Contour.Raked(Metrics.RakedCorner)).Sized(0, 46);
        plate.Material = new Material("InterfaceShine");
        plate.Add(new ShareOfRect());
        plate.Label("Own shader", color: Palette.OnPaid);
    }

    /// <summary>Tells the shader where in the rectangle each vertex lies.</summary>
    sealed class ShareOfRect : Widget, IMeshEffect
    {
        /// <summary>
        /// Writes each position as a share of the rectangle, 0 at its minimum corner and 1 at its
        /// maximum, so a vertex in the middle gets (0.5, 0.5). The loop goes by reference, as a
        /// copy would leave the mesh unchanged.
        /// </summary>
        public void Modify(UiMesh mesh)
        {
            foreach (ref var vertex in mesh.Vertices)
                vertex.Uv1 = new Vector4((vertex.Position.AsVector2() - RectTransform.Rect.Min) / RectTransform.Size, 0, 0);
        }
    }
}
