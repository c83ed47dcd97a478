namespace Zeph.Crosshairs.OnWater;

/// <summary>A drawing that lies on the water. Its lengths are metres, its angles degrees clockwise from its heading.</summary>
class SeaMark : IElement
{
    /// <summary>Marks float at this height, clear of most crests.</summary>
    public const float Height = 1.2f;

    /// <summary>About a pixel, seen from the camera of the heavy rockets.</summary>
    const float MetresPerUnit = 0.1f;

    readonly WorldCanvas _Canvas;

    /// <param name="canBeHidden">Whether ships and land cover it.</param>
    public SeaMark(string name, SceneObject parent, bool canBeHidden = false)
    {
        _Canvas = Ui.OnWater(name, Vector2.One, MetresPerUnit, parent);
        _Canvas.CanBeHidden = canBeHidden;
        _Canvas.PixelsPerUnit = 1.5f;
    }

    public RectTransform RectTransform => _Canvas.RectTransform;
    public Vector3 Position => RectTransform.Position;

    /// <summary>
    /// Metres from the middle within which the whole mark lies. A part further out would vanish while this area is out of view.
    /// </summary>
    public float Reach
    {
        set => this.Sized(Units(2 * value));
    }

    public static float Units(float metres) => metres / MetresPerUnit;

    /// <summary>Makes a ring cover all between two radii.</summary>
    public static Ring SetRadii(Ring ring, float inner, float outer)
    {
        ring.Thickness = Units(outer - inner);
        return ring.Sized(Units(2 * outer));
    }

    public void Place(Vector3 position, float heading = 0, float height = Height) =>
        RectTransform.SetPose(position.WithY(height), Rotations.Euler(90, heading, 0));

    public Ring Band(Color color) => this.Ring(0, 0, color);

    /// <summary>A line from the middle outwards. <see cref="Point"/> sets its direction and length.</summary>
    public Shape Line(Color color) => this.Plate(color).At(Anchor.Center, 0, 0, Anchor.Bottom);

    /// <summary>Lays a line of this mark so that it ends above or below a point of the world.</summary>
    public void Point(Shape line, Vector3 end, float width)
    {
        var way = (end - Position).WithY(0);
        float heading = RectTransform.Up.Heading();
        line.Sized(Units(width), Units(way.Length())).Turned(way.Heading() - heading);
    }
}
