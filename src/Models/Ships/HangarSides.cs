/*
 * Fills the hull sides below a flight deck, and does nothing on other ships. OnSide sets a frame
 * on the hull with its Ahead axis pointing outboard, and Mouth and Fitting draw inside it. Balcony
 * draws in whatever frame its caller has set, which lets Build reuse it on the stern. The lift
 * positions steer everything: mouths sit on them, and fittings and struts keep clear.
 */
namespace Zeph.Models.Ships;

/// <summary>
/// The details that break up the high sides of a ship with a flight deck: hangar mouths, vents, balconies and the struts of the overhang.
/// </summary>
sealed class HangarSides(Shipyard yard) : ShipSection(yard)
{
    /// <summary>Where the lifts are, in shares of the ship's length.</summary>
    public static readonly float[] Lifts = [0.16f, -0.27f];

    public override void Build()
    {
        if (Layout.FlightDeck is null)
            return;
        Mesh.BothSides(() => Array.ForEach(Lifts, share => Mouth(Along(share))));
        using var detail = Mesh.Detail();
        Mesh.BothSides(() =>
        {
            for (float z = Along(-0.46f); z < Along(0.24f); z += Yard.Roll(0.7f, 1.3f))
            {
                if (Lifts.All(share => MathF.Abs(Along(share) - z) > 1.6f))
                    Fitting(z, Yard.Roll());
            }
        });
        // Struts are built per side rather than mirrored, because the deck edge can differ between
        // port and starboard.
        Struts(1);
        Struts(-1);
        using var stern = Mesh.At(new Vector3(0, Shape.Freeboard * 0.74f, Along(-0.5f)), yaw: 180);
        Balcony(Outline.HalfWidth(Along(-0.5f)) * 0.9f, 0.3f);
    }

    MeshBuilder.Scope OnSide(float z, float y)
    {
        // The lean is the angle of the hull's flare over a height of 0.3; a flare of 0.1 gives
        // about 18 degrees.
        float lean = MathF.Atan2(Outline.HalfWidth(z, y + 0.3f) - Outline.HalfWidth(z, y), 0.3f) * Maths.ToDegrees;
        // A hull side running straight ahead has heading 0, so the yaw of 90 turns the frame
        // outboard. The caller must dispose the returned scope.
        return Mesh.At(OnHull(z, y), yaw: 90 + (OnHull(z + 0.5f, y) - OnHull(z - 0.5f, y)).Heading(), pitch: lean);
    }

    void Mouth(float z)
    {
        float height = Shape.Freeboard * 0.32f;
        using var side = OnSide(z, Shape.Freeboard * 0.3f);
        Mesh.Box(Paint.Light, -Up * 0.05f, new Vector3(2.1f, height + 0.1f, 0.08f));
        Mesh.Panel(Finish.Soot.Shade(0.4f), new Vector3(0, height / 2, 0.05f), 2, height);
        // The door is drawn partly shut, from 0.44 to the end of the opening at 1; the lamps below
        // stop short of it.
        Mesh.Box(Paint.Slats, new Vector3(0.72f, 0, 0.05f), new Vector3(0.56f, height, 0.03f));
        using var detail = Mesh.Detail();
        Mesh.Box(Paint.Metal, new Vector3(0, -0.05f, 0.1f), new Vector3(2.2f, 0.04f, 0.2f));
        Mesh.Railing(new Vector3(-1.1f, 0, 0.19f), new Vector3(1.1f, 0, 0.19f));
        for (int i = 0; i < 4; i++)
            Mesh.Panel(Finish.WarmLamp.Shade(0.4f), new Vector3(i * 0.36f - 0.82f, height - 0.07f, 0.06f), 0.13f, 0.02f);
    }

    void Fitting(float z, float choice)
    {
        // Vents and portholes sit high on the side, balconies lower; the thresholds must match the
        // branches below.
        using var side = OnSide(z, Shape.Freeboard * (choice < 0.7f ? 0.62f : 0.36f));
        if (choice < 0.4f)
            Mesh.Box(Paint.Slats.Shade(0.7f), Vector3.Zero, new Vector3(Yard.Roll(0.25f, 0.55f), 0.2f, 0.05f));
        else if (choice < 0.7f)
        {
            for (int i = -1; i <= 1; i++)
                Mesh.Disc(Finish.Glass, new Vector3(i * 0.2f, 0.1f, 0.015f), Ahead, 0.035f);
        }
        else
            Balcony(0.6f, 0.16f);
    }

    void Balcony(float width, float depth)
    {
        Mesh.Panel(Finish.Soot, new Vector3(0, 0.14f, 0.02f), width * 0.7f, 0.26f);
        Mesh.Box(Paint.Light, new Vector3(0, -0.03f, depth / 2), new Vector3(width, 0.03f, depth));
        Mesh.Railing(new Vector3(-width / 2, 0, depth), new Vector3(width / 2, 0, depth));
    }

    void Struts(int side)
    {
        var flip = new Vector3(side, 1, 1);
        for (float z = Along(-0.42f); z < Along(0.26f); z += 0.9f)
        {
            float edge = Layout.FlightDeck!.Edge(z, side), overhang = edge - Outline.HalfWidthAtDeck(z);
            if (overhang < 0.5f || Lifts.Any(share => MathF.Abs(Along(share) - z) < 1.2f))
                continue;
            // Goes lower than the foot of the overhang in FlightDeck.Section, 1 against 0.65 below
            // the freeboard for an overhang of 1, so the strut meets bare hull. Change the two
            // formulas together.
            var foot = OnHull(z, Shape.Freeboard - 0.55f - 0.45f * MathF.Min(1.4f, overhang));
            Mesh.Rod(Paint.Plain, foot * flip, new Vector3(edge - 0.1f, Shape.Freeboard - 0.1f, z) * flip, 0.04f);
        }
    }
}
