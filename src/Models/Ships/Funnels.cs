/*
 * Dresses each funnel and exhaust body with parts measured down from its roof or taken as shares
 * of its size, so they follow bodies of different heights. Build draws the body first, then bands
 * and uptakes, and puts intakes and gallery in a detail scope. The coloured band and the gallery
 * are left off stealthy ships and bodies no higher than 1.
 */
namespace Zeph.Models.Ships;

/// <summary>Funnels with their black caps, uptakes, air intakes and the navy's band.</summary>
sealed class Funnels(Shipyard yard) : ShipSection(yard)
{
    public override void Build()
    {
        foreach (var body in BodiesOf(BlockKind.Funnel, BlockKind.Exhaust))
        {
            Mesh.Block(Paint.Wall, body, Finish.Soot);
            Band(body, Finish.Soot.Shade(1.6f), body.Roof - 0.15f, body.Roof - 0.02f, 0.018f);
            if (!IsStealthy && body.Size.Y > 1)
                Band(body, Paint.Accent, body.Roof - 0.36f, body.Roof - 0.25f, 0.007f);
            Uptakes(body);
            using var detail = Mesh.Detail();
            Intakes(body);
            if (!IsStealthy && body.Size.Y > 1)
                Gallery(body);
        }
    }

    /// <summary>
    /// The first ring lies on the wall and the last 0.01 inside it, so the raised band has closed
    /// edges above and below.
    /// </summary>
    void Band(Prism body, Finish finish, float from, float to, float proud) =>
        Mesh.Facets(finish, body.Plan(from - 0.01f), body.Plan(from, proud), body.Plan(to, proud), body.Plan(to + 0.01f, -0.01f));

    void Uptakes(Prism body)
    {
        int rows = Math.Max(1, (int)(body.TopSize.Y / 0.34f)), columns = body.TopSize.X > 0.8f ? 2 : 1;
        // At most 0.3 of a column's width, so two pipes side by side, 0.78 of a column apart,
        // cannot touch.
        float radius = MathF.Min(0.12f, body.TopSize.X / columns * 0.3f);
        for (int i = 0; i < rows * columns; i++)
        {
            // Numbers the pipes row by row. With two columns the offsets are -0.25 and 0.25 of the
            // top's width, drawn in by 0.78 to clear the rim.
            var offset = new Vector2((i % columns + 0.5f) / columns - 0.5f, (i / columns + 0.5f) / rows - 0.5f) * body.TopSize * 0.78f;
            Vector3 foot = body.Top + offset.AtHeight(-0.03f), rake = Vector3.Normalize(new Vector3(0, 1, -0.22f));
            Mesh.Lathe(Finish.Steel, foot, rake, 10, new(0, radius), new(0.15f, radius));
            Mesh.Disc(Finish.Soot.Shade(0.3f), foot + rake * 0.15f, rake, radius, 10);
        }
    }

    void Intakes(Prism body)
    {
        // Low funnels scale both values down: a height of 0.5 puts the intakes 0.3 below the roof
        // and makes them 0.15 high.
        float y = body.Roof - MathF.Min(0.68f, body.Size.Y * 0.6f), height = MathF.Min(0.3f, body.Size.Y * 0.3f);
        // The front wall is left out because Gallery runs its pipes there.
        foreach (int wall in (int[])[Prism.StarboardWall, Prism.PortWall, Prism.BackWall])
        {
            float length = body.WallLength(wall, y);
            int count = Math.Max(1, (int)(length / 0.4f));
            for (int i = 0; i < count; i++)
            {
                using var frame = Mesh.In(body.WallFrame(wall, (i + 0.5f) / count, y));
                Mesh.Box(Paint.Light, -Up * height / 2, new Vector3(length / count * 0.8f, height, 0.03f));
                Mesh.Panel(Paint.Slats.Shade(0.55f), Ahead * 0.022f, length / count * 0.8f - 0.035f, height - 0.035f);
            }
        }
    }

    /// <summary>A walkway around the funnel, and the steam pipes that run up its front.</summary>
    void Gallery(Prism body)
    {
        float y = body.Roof - 0.92f;
        // The walkway needs a body higher than 1.62; the pipes below are drawn either way.
        if (y > body.Foot.Y + 0.7f)
        {
            Mesh.Facets(Paint.Metal, body.Plan(y - 0.06f), body.Plan(y - 0.02f, 0.09f), body.Plan(y, 0.09f));
            Mesh.Face(Paint.Deck, Up, body.Plan(y, 0.09f));
            Mesh.Railing(body.Plan(y, 0.085f), 0.12f);
        }

        Vector3[] low = body.Plan(body.Foot.Y, 0.03f), high = body.Plan(body.Roof + 0.08f, 0.04f);
        foreach (float along in (float[])[0.2f, 0.8f])
            Mesh.Rod(Paint.Plain, Vector3.Lerp(low[2], low[3], along), Vector3.Lerp(high[2], high[3], along), 0.02f);
    }
}
