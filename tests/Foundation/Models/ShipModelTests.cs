/*
 * Checks the generated models of ships, weapons, units and projectiles. Some tests run a shape
 * through a builder such as Shipyard or HullOutline and measure the outcome without an app; two
 * create an App, as they need scene objects with joints. AssertSound holds the built meshes to a
 * triangle budget, and HighestSurface finds the deck under a weapon seat by looking straight down
 * through the triangles.
 */
using Vantor.Drawing;
using Zeph.Items;
using Zeph.Items.Records;
using Zeph.Models;
using Zeph.Models.Building;
using Zeph.Models.Shapes;
using Zeph.Models.Ships;
using Zeph.Models.Units;
using Zeph.Models.Weapons;

namespace Zeph.Tests.Models;

public class ShipModelTests
{
    public static TheoryData<string> Ships => [.. ItemCatalogue.Shipped.All<ShipItem>().Select(ship => ship.Id)];

    [Theory, MemberData(nameof(Ships))]
    public void Every_weapon_stands_on_something_with_the_sky_above_it(string id)
    {
        var shape = ItemCatalogue.Shipped.Get<ShipItem>(id).Model;
        var geometry = Shipyard.Build(shape);
        AssertSound(geometry, mostTriangles: 30_000);

        // Seats and mounts pair up by index. Mounts that need no room are left out, and a
        // submarine has none of its seats checked.
        var seats = new ShipLayout(shape).Seats.Zip(shape.Mounts, (seat, mount) => (Seat: seat, mount.Kind))
            .Where(place => ShipLayout.RoomFor(place.Kind) > 0 && shape.Style != ShipStyle.Submarine).ToList();
        foreach (var (seat, kind) in seats)
        {
            // The odd shift keeps the probe from falling exactly on an edge along the centre line.
            // Surfaces 0.7 m or more above the seat are ignored, so one 0.3 m above it fails the
            // check but one high overhead does not.
            float top = HighestSurface(geometry, seat.XZ() + new Vector2(0.011f, 0.013f), below: seat.Y + 0.7f);
            Assert.True(MathF.Abs(top - seat.Y) < 0.02f, $"The {kind} at {seat} has the ship's surface at {top}.");
            Assert.Single(seats, other => Vector2.Distance(other.Seat.XZ(), seat.XZ()) < 0.45f);
        }
    }

    [Fact]
    public void A_weapon_placed_inside_a_funnel_moves_out_of_it()
    {
        var shape = ItemCatalogue.Shipped.Get<ShipItem>("pawn_ship_destroyer_tarrick").Model;
        var layout = new ShipLayout(shape with { Mounts = [new(MountKind.GuidedMissile, -0.02f, 0, 1.5f, 0)] });
        var funnel = layout.Structures.Single(part => part.Kind == BlockKind.Funnel).Body;

        // The weapon must clear half the funnel's length by at least 0.39 m, and may not end up
        // further away than 1.5 m.
        Assert.InRange(MathF.Abs(layout.Seats[0].Z - funnel.Foot.Z), funnel.TopSize.Y / 2 + 0.39f, 1.5f);
    }

    [Theory, MemberData(nameof(Ships))]
    public void The_outline_has_the_sizes_of_the_roster(string id)
    {
        var shape = ItemCatalogue.Shipped.Get<ShipItem>(id).Model;
        var outline = new HullOutline(shape);

        // Half of the beam is 0.5, with 0.001 left for rounding. Positions count from midships, so
        // the ends lie at 0.5 of the length and 0.51 is past them.
        Assert.InRange(outline.HalfWidth(0), 0.4f * shape.Beam, 0.501f * shape.Beam);
        Assert.Equal(shape.Freeboard, outline.DeckHeight(0), 0.01f);
        Assert.Equal(shape.Draught, outline.KeelDepth(0), 0.01f);
        Assert.InRange(outline.HalfWidth(0.47f * shape.Length), 0, outline.HalfWidth(0) * 0.85f);
        Assert.Equal(0, outline.HalfWidth(0.51f * shape.Length));
        Assert.Equal(0, outline.HalfWidth(-0.51f * shape.Length));
    }

    [Fact]
    public void Every_weapon_unit_and_projectile_can_be_built()
    {
        foreach (var look in ItemCatalogue.Shipped.All<WeaponItem>().Select(weapon => weapon.Model).Distinct())
        {
            // Muzzles at the same place count once, so a barrel that coincides with another is
            // found out.
            Assert.Equal(look.Barrels, WeaponRig.Of(look).Muzzles.Distinct().Count());
            if (look.Form != WeaponForm.Hidden)
                AssertSound(Armoury.Build(look, Livery.Holm).YawPart, mostTriangles: 1_000);
        }

        foreach (var form in Enum.GetValues<UnitForm>())
            AssertSound(UnitBuilder.Build(new UnitShape(form, 6, 1.6f)), mostTriangles: 10_000);
        foreach (var form in Enum.GetValues<ProjectileForm>())
            AssertSound(Ordnance.Build(form), mostTriangles: 600);
    }

    [Fact]
    public void Without_a_window_a_ship_has_its_joints_but_no_mesh()
    {
        using var app = new App();
        var ship = ItemModels.FittedShip(ItemCatalogue.Shipped.Get<ShipItem>("pawn_ship_cruiser_orsundar"));
        app.Step();
        var foreTurret = ship.Object.FindAll<WeaponModel>(Scope.Descendants)[0];
        foreTurret.Aim(90, 30);

        Assert.Empty(ship.Object.FindAll<MeshRenderer>(Scope.Descendants));
        // A heading of 90 points along X, and an elevation of 30 gives cos 30 = 0.866 and sin 30 =
        // 0.5, so the joints turn without a mesh.
        Assert.True(Vector3.Distance(new Vector3(0.866f, 0.5f, 0), foreTurret.Muzzles[0].Forward) < 0.01f);
    }

    [Fact]
    public void A_ship_on_display_has_the_gun_that_is_fitted_and_a_helicopter_in_its_own_paint()
    {
        using var app = new App();
        var frigate = ItemCatalogue.Shipped.Get<ShipItem>("pawn_ship_frigate_velnar");
        var fitted = new Dictionary<string, string> { [$"slot_{frigate.Id}_0"] = "weapon_cannon_m_zarnet" };
        var ship = ItemModels.FittedShip(frigate, fitted: fitted);
        Assert.Equal(2, ship.Object.FindAll<WeaponModel>(Scope.Descendants)[0].Muzzles.Count);

        ItemModels.Paint(ship, ItemCatalogue.Shipped.Get<CamouflageItem>("camo_dawn_split"));
        var unpainted = ship.Object.FindAll<ModelView>(Scope.Descendants).Where(view => view.Camouflage is null);
        // Single also fails if the paint misses any other part, not only if it covers the
        // helicopter.
        Assert.Equal(nameof(UnitForm.Helicopter), Assert.Single(unpainted).Object.Name);
    }

    [Fact]
    public void The_foot_of_a_wall_sees_less_sky_than_the_open_deck()
    {
        var mesh = new MeshBuilder();
        mesh.Box(Finish.White, -Vector3.UnitY, new Vector3(8, 1, 8));
        // The wall's face stands at X 0 and rises 3 m from the deck's top at Y 0, so a point at
        // 0.15 loses about half of its sky and one at 3 much less.
        mesh.Box(Finish.White, new Vector3(-2, 0, 0), new Vector3(4, 3, 8));
        var occlusion = Occlusion.Bake(mesh.Build(), 0.1f);

        Assert.InRange(OpennessAt(new Vector3(3, 0.15f, 0)), 230, 255);
        Assert.InRange(OpennessAt(new Vector3(0.15f, 0.15f, 0)), 80, 190);

        int OpennessAt(Vector3 point)
        {
            var cell = (point - occlusion.Origin) / occlusion.Cell;
            return occlusion.Openness[((int)cell.Z * occlusion.Height + (int)cell.Y) * occlusion.Width + (int)cell.X];
        }
    }

    static void AssertSound(Geometry geometry, int mostTriangles)
    {
        Assert.InRange(geometry.TriangleCount, 20, mostTriangles);
        Assert.DoesNotContain(geometry.Corners, corner => !corner.Position.IsFinite() || !corner.Normal.IsFinite());
    }

    /// <summary>
    /// Drops each triangle on the ground plane and weighs its corners by the areas opposite them.
    /// For (0, 1, 0), (4, 1, 0), (0, 3, 4) and the place (1, 1) the areas are 8, 4, 4, the weights
    /// 0.5, 0.25, 0.25 and the height 1.5. Returns float.MinValue if nothing lies there, which
    /// fails the caller's check.
    /// </summary>
    static float HighestSurface(Geometry geometry, Vector2 place, float below)
    {
        float highest = float.MinValue;
        for (int i = 0; i < geometry.Main.Length; i += 3)
        {
            Vector3 a = Corner(i), b = Corner(i + 1), c = Corner(i + 2);
            var weights = new Vector3(Area(b, c), Area(c, a), Area(a, b));
            // Dividing by the sum cancels the winding, so inside means no negative weight either
            // way. A triangle seen edge-on sums to 0, and the NaN or the infinities of both signs
            // that follow fail the test below.
            weights /= Vector3.Sum(weights);
            float height = Vector3.Dot(weights, new Vector3(a.Y, b.Y, c.Y));
            if (weights is { X: >= 0, Y: >= 0, Z: >= 0 } && height < below)
                highest = MathF.Max(highest, height);
        }

        return highest;

        Vector3 Corner(int index) => geometry.Corners[geometry.Main[index]].Position;
        float Area(Vector3 first, Vector3 second) => Vector2.Cross(first.XZ() - place, second.XZ() - place);
    }
}
