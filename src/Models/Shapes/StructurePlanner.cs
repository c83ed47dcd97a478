/*
 * Turns the blocks of a shape into the list of prisms in which a ship layout looks up roofs,
 * obstacles and funnels. Plan sends the blocks through Add in their given order, then adds houses
 * that fill the gaps between them. Add picks a treatment by kind: InsideHull narrows a block to
 * the hull, OnRoof sets it on a part already in the list, and Leaning slopes its walls. As OnRoof
 * sees only earlier parts, the block of a carrier must come before the blocks that it carries.
 */
namespace Zeph.Models.Shapes;

/// <summary>Turns the plain boxes of a silhouette into leaning, stepped structures that stand on each other and inside the hull.</summary>
sealed class StructurePlanner(ShipShape shape, HullOutline outline)
{
    /// <summary>The height of one storey.</summary>
    public const float Storey = 0.42f;

    /// <summary>
    /// Grows while Plan runs and is handed out as it is, so a second Plan on the same planner would
    /// append the parts again.
    /// </summary>
    readonly List<Structure> _Parts = [];

    /// <summary>Newer ships hide from radar behind large, leaning faces.</summary>
    public static bool IsStealthy(ShipShape shape) =>
        shape.Bow == BowForm.Inverted || shape.Blocks.Any(block => block.Part is BlockKind.MastPyramid or BlockKind.MastCone);

    public List<Structure> Plan()
    {
        foreach (var block in shape.Blocks)
            Add(block);
        // The joining steps follow the loop because JoinHouses searches the finished parts for the
        // aftmost one, and because a house added sooner could become a carrier in OnRoof.
        if (shape.Blocks.FirstOrDefault(block => block.Part == BlockKind.Bridge) is { } bridge)
            JoinHouses(bridge);
        if (shape.Style == ShipStyle.Hovercraft && _Parts.Find(part => part.Kind == BlockKind.Cabin) is { } cabin)
            AddEngineHouse(cabin.Body);
        return _Parts;
    }

    void Add(ShipBlock block)
    {
        // Shares become metres here: Z 0.1 on a ship of 20 m gives 2 m ahead of amidships. Base
        // and Height are metres already.
        var box = new Prism(
            new Vector3(block.X * shape.Beam, block.Base, block.Z * shape.Length),
            new Vector3(block.Width * shape.Beam, block.Height, block.Length * shape.Length));
        switch (block.Part)
        {
            case BlockKind.Bridge:
                AddBridge(InsideHull(box));
                break;
            case BlockKind.CitadelLow:
                // The nose has to be set before InsideHull, which measures the hull where the nose
                // begins.
                var citadel = box with { Nose = new Vector2(box.Size.X * 0.22f, box.Size.Z * 0.24f) };
                _Parts.Add(new(block.Part, Leaning(InsideHull(citadel), 0.45f, 0.2f, 0.16f) with { Cut = 0.06f }));
                break;
            case BlockKind.Island:
                AddIsland(Leaning(Widened(box, 1.4f), 0.1f, 0.06f, 0.03f));
                break;
            case BlockKind.IslandTop:
                _Parts.Add(new(block.Part, OnRoof(Leaning(Widened(box, 1.45f), 0.08f, 0.08f, 0.04f))));
                break;
            case BlockKind.Funnel or BlockKind.Exhaust:
                // Leaning sets a Cut of its own, so the funnel's Cut is applied after it.
                var funnel = Leaning(box, 0.14f, IsStealthy(shape) ? 0.14f : 0.02f, IsStealthy(shape) ? 0.13f : 0.07f);
                _Parts.Add(new(block.Part, OnRoof(funnel with { Cut = box.Size.X * (IsStealthy(shape) ? 0.1f : 0.26f) })));
                break;
            case BlockKind.Tower or BlockKind.Pagoda:
                _Parts.Add(new(block.Part, OnRoof(Leaning(box, 0.1f, 0.08f, 0.08f) with { Cut = box.Size.X * 0.22f })));
                break;
            case BlockKind.MastTower or BlockKind.MastPyramid or BlockKind.MastCone:
                // The zero leaves the height alone. The taper is then taken from the enlarged
                // foot, not from the drawn one.
                var mast = box with { Size = Vector3.Max(box.Size, new Vector3(0.5f, 0, 0.5f)) };
                var taper = mast.Size * (block.Part == BlockKind.MastTower ? 0.27f : 0.33f);
                _Parts.Add(
                    new(block.Part, OnRoof(mast with { Front = taper.Z, Back = taper.Z, Side = taper.X, Cut = mast.Size.X * 0.1f })));
                break;
            case BlockKind.Mast:
                _Parts.Add(new(block.Part, OnRoof(box with { Size = Vector3.Max(box.Size, new Vector3(0.34f, 0, 0.38f)) })));
                break;
            case BlockKind.CitadelHigh or BlockKind.Wheelhouse or BlockKind.Cabin:
                var nose = new Vector2(box.Size.X * 0.14f, box.Size.X * 0.16f);
                _Parts.Add(new(block.Part, OnRoof(Leaning(box with { Nose = nose }, 0.24f, 0.12f, 0.12f))));
                break;
            case BlockKind.SideHouse:
                _Parts.Add(new(block.Part, Leaning(InsideHull(box), 0.9f, 0.3f, 0.05f)));
                break;
            default:
                // A throwaway Structure answers whether the kind is a house; deckhouses, hangars
                // and aft citadels and towers get sloped walls here, while decks, sails, wings and
                // the like stay plain boxes.
                bool isHouse = new Structure(block.Part, box).IsHouse;
                _Parts.Add(new(block.Part, isHouse ? House(InsideHull(box)) : box));
                break;
        }
    }

    /// <summary>A wide lower house, and the bridge itself set back on it.</summary>
    void AddBridge(Prism box)
    {
        // A box 1.5 m high splits into 0.5 m below and 1 m above, one of 1.6 m into 0.84 m and
        // 0.76 m. The box must be higher than its lower part.
        float lowerHeight = box.Size.Y > 1.55f ? 2 * Storey : Storey + 0.08f;
        var lower = House(
            box with { Size = box.Size with { Y = lowerHeight }, Nose = new Vector2(box.Size.X * 0.12f, box.Size.X * 0.16f) });
        // The upper house is shorter than the lower roof by the step and moved aft by half of it
        // less 0.02 m. A step of 0.55 m thus leaves 0.53 m free in front and 0.02 m behind.
        float step = MathF.Min(0.55f, box.Size.Z * 0.2f), width = lower.TopSize.X - (IsStealthy(shape) ? 0.04f : 0.2f);
        var upper = new Prism(
            lower.Top - new Vector3(0, 0, step / 2 - 0.02f), new Vector3(width, box.Size.Y - lowerHeight, lower.TopSize.Y - step),
            Nose: new Vector2(width * 0.14f, width * 0.14f));
        _Parts.Add(new(BlockKind.Deckhouse, lower));
        _Parts.Add(new(BlockKind.Bridge, House(upper)));
    }

    /// <summary>Fills the well between a hovercraft's side houses, so that the weapons there can fire over them.</summary>
    void AddEngineHouse(Prism cabin)
    {
        var sides = shape.Blocks.Where(block => block.Part == BlockKind.SideHouse).ToList();
        if (sides.Count == 0)
            return;
        // Reaches a quarter of a side house's width past its drawn inner edge, so that no gap
        // stays between them: X 0.35 and Width 0.2 on a beam of 10 m give 3 m, where the edge is
        // at 2.5 m.
        float halfWidth = (MathF.Abs(sides[0].X) - sides[0].Width / 4) * shape.Beam;
        var house = Between(-0.29f * shape.Length, cabin.Foot.Z - cabin.Size.Z * 0.3f, halfWidth, sides[0].Height - 0.12f);
        _Parts.Add(new(BlockKind.Deckhouse, Leaning(house, 0.2f, 0.4f, 0)));
    }

    void AddIsland(Prism island)
    {
        _Parts.Add(new(BlockKind.Island, island));
        // Puts the middle of the 0.8 m long exhaust 0.46 m ahead of the roof's aft edge, which
        // leaves 0.06 m behind it.
        var foot = island.Top - new Vector3(0, 0, island.TopSize.Y / 2 - 0.46f);
        var funnel = new Prism(foot, new Vector3(island.TopSize.X * 0.72f, 0.62f, 0.8f), 0.1f, 0.06f, 0.06f, 0.12f);
        _Parts.Add(new(BlockKind.Exhaust, funnel));
    }

    /// <summary>
    /// One low house from the bridge to the aftmost block, narrow enough to leave room for the weapons on the side decks.
    /// </summary>
    void JoinHouses(ShipBlock bridge)
    {
        float front = bridge.Z * shape.Length, halfWidth = shape.Beam * 0.28f;
        if (shape.Style == ShipStyle.LandingShip)
        {
            // The hangar starts at the foremost front edge of the flight deck blocks, or at -0.2
            // of the length if there are none.
            float pad = shape.Blocks.Where(block => block.Part == BlockKind.FlightDeck).Select(block => block.Z + block.Length / 2)
                .DefaultIfEmpty(-0.2f).Max() * shape.Length;
            _Parts.Add(new(BlockKind.Hangar, House(Between(pad, front, shape.Beam * 0.33f, 1.2f))));
            return;
        }

        // Never empty, as the bridge block has already added its two houses. Foot.Z is the middle
        // of a part, so the joined house ends beneath the aftmost one.
        float back = _Parts.Where(part => !part.IsFlat).Min(part => part.Body.Foot.Z);
        // Torpedo mounts off the centre line narrow the house: X 0.35 on a beam of 3 m leaves 1.05
        // - 0.3 - 0.01 = 0.74 m instead of 0.84 m. One on the centre line would leave no width at
        // all, so it is passed over.
        foreach (var mount in shape.Mounts.Where(mount => mount.Kind is MountKind.Torpedo or MountKind.UnguidedTorpedo && mount.X != 0))
            halfWidth = MathF.Min(halfWidth, MathF.Abs(mount.X) * shape.Beam - ShipLayout.RoomFor(mount.Kind) - 0.01f);
        if (front - back > 1 && halfWidth > 0.2f)
            _Parts.Add(new(BlockKind.Deckhouse, House(Between(back, front, halfWidth, Storey + 0.02f))));
    }

    Prism Between(float back, float front, float halfWidth, float height) =>
        new(new Vector3(0, shape.Freeboard, (front + back) / 2), new Vector3(2 * halfWidth, height, front - back));

    Prism House(Prism box) => IsStealthy(shape) ? Leaning(box, 0.24f, 0.12f, 0.14f) : Leaning(box, 0.12f, 0.04f, 0.06f);

    /// <summary>
    /// The slopes grow with the height but are capped by the footprint, so that a high, short block
    /// keeps a roof: at 2 m high and 1.5 m long, a front of 0.9 gives 0.375 m, not 1.8 m.
    /// </summary>
    static Prism Leaning(Prism box, float front, float back, float side) => box with
    {
        Front = MathF.Min(front * box.Size.Y, box.Size.Z * 0.25f),
        Back = MathF.Min(back * box.Size.Y, box.Size.Z * 0.2f),
        Side = MathF.Min(side * box.Size.Y, box.Size.X * 0.2f),
        Cut = MathF.Min(0.14f, box.Size.X * 0.12f),
    };

    static Prism Widened(Prism box, float factor) => box with { Size = box.Size with { X = box.Size.X * factor } };

    Prism InsideHull(Prism box)
    {
        float back = box.Foot.Z - box.Size.Z / 2, shoulder = box.Foot.Z + box.Size.Z / 2 - box.Nose.Y;
        // The narrower end decides, and an off-centre box has only the room left outside its own
        // middle. Half widths of 1.2 m and 0.9 m allow a centred box 1.76 m.
        float room = MathF.Min(outline.HalfWidthAtDeck(back), outline.HalfWidthAtDeck(shoulder)) - 0.02f - MathF.Abs(box.Foot.X);
        // The inner Max keeps the upper limit from falling below 0.3, for which Clamp would throw.
        return box with { Size = box.Size with { X = Math.Clamp(2 * room, 0.3f, MathF.Max(0.3f, box.Size.X)) } };
    }

    /// <summary>Moves a block that begins above the deck onto the roof that is meant to carry it.</summary>
    Prism OnRoof(Prism box)
    {
        // A carrier's roof may lie at most 0.05 m above the block's base, and it must meet a
        // narrow strip along the block's middle. The highest such roof wins; without one the block
        // stays where it was drawn.
        var carrier = _Parts
            .Where(part => (part.IsHouse || part.Kind == BlockKind.Tower) && part.Body.Roof < box.Foot.Y + 0.05f)
            .Where(part => part.Body.Overlaps(box.Foot.X, box.Foot.Z, new Vector2(0.1f, box.Size.Z / 2), part.Body.Foot.Y))
            .MaxBy(part => part.Body.Roof)?.Body;
        if (carrier is not { } below)
            return box;
        // The top keeps its height and the foot moves: a block from 1.5 m to 2.5 m over a roof at
        // 1.2 m becomes 1.3 m high.
        var size = new Vector3(
            MathF.Min(box.Size.X, below.TopSize.X - 0.06f), box.Roof - below.Roof, MathF.Min(box.Size.Z, below.TopSize.Y - 0.1f));
        // How far the block may slide either way and stay 0.04 m inside the roof's ends. The
        // length limit above keeps this at 0.01 m or more, and the Max below keeps the Clamp's
        // limits in order.
        float slack = (below.TopSize.Y - size.Z) / 2 - 0.04f;

        // The wider a block is, the farther it must stay behind the pointed front of its carrier.
        float slackAhead = MathF.Max(-slack, slack - 0.75f * below.Nose.Y * Maths.Square(size.X / below.TopSize.X));
        var foot = new Vector3(box.Foot.X, below.Roof, Math.Clamp(box.Foot.Z, below.Top.Z - slack, below.Top.Z + slackAhead));
        return box with { Foot = foot, Size = size };
    }
}
