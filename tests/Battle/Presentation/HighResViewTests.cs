/*
 * Runs ships with scenery switched on, where models arrive some time after their entity, and
 * checks what is shown before, during and after that. Each test makes a ship from its prototype,
 * adds LocalVisibleTag so that it is shown, and uses RunUntil with a limit in seconds because the
 * moment of arrival is not fixed. The views are read from the stage and compared with the entity's
 * data.
 */
using Vantor.Drawing;
using Vantor.Entities;
using Zeph.Core;
using Zeph.Detection;
using Zeph.Items;
using Zeph.Items.Records;
using Zeph.Models;
using Zeph.Physics;
using Zeph.Presentation;
using Zeph.Weapons;

namespace Zeph.Tests.Presentation;

public sealed class HighResViewTests : IDisposable
{
    readonly App _App = new(new AppOptions { HasScenery = true });
    readonly ViewRange _Range = new();

    /// <summary>
    /// The ocean is built after the fields are set and before each test body, since xUnit makes a
    /// new instance for each test case.
    /// </summary>
    public HighResViewTests() => OceanAuthoring.Build([]);

    public void Dispose()
    {
        _Range.Dispose();
        _App.Dispose();
    }

    [Fact]
    public void A_plain_body_stands_in_for_a_model_until_that_is_made_and_the_model_goes_with_its_last_view()
    {
        var item = ItemCatalogue.Shipped.Get<ShipItem>("pawn_ship_landing_hestermark");
        var world = _Range.World;
        var ship = world.Instantiate(world.Prototypes.Get(PrefabPaths.Ships + item.Id), Vector3.Zero, Quaternion.Identity);
        world.Add<LocalVisibleTag>(ship);
        Assert.True(_App.RunUntil(() => Views().Count > 0, 1));
        // At first there are two views: one that shows nothing yet and one that already has the
        // plain body.
        Assert.Equal([false, true], Views().ConvertAll(view => view.Shown is not null));

        Assert.True(_App.RunUntil(() => Views() is [{ Shown: not null }], 20));
        // A view still uses the model, so this call must keep it. The same call after the ship is
        // gone must drop it.
        ModelLibrary.ForgetUnused();
        Assert.Same(Views()[0].Shown, ModelLibrary.Of(item.Model));

        world.Destroy(ship);
        _App.RunFor(0.1f);
        ModelLibrary.ForgetUnused();
        Assert.False(ModelLibrary.Find(item.Model).IsValueCreated);

        List<ModelView> Views() => _App.Stage.FindAll<ModelView>().ToList();
    }

    [Fact]
    public void A_gun_director_looks_where_its_ship_aims_once_she_has_her_model()
    {
        var world = _Range.World;
        var ship = world.Instantiate(
            world.Prototypes.Get(PrefabPaths.Ships + "pawn_ship_cruiser_orsundar"), Vector3.Zero, Quaternion.Identity);
        world.Add<LocalVisibleTag>(ship);
        world.Add(ship, new TargetData { TargetPosition = new Vector3(500, 0, 0) });
        Assert.True(_App.RunUntil(() => _App.Stage.FindAll<FollowerItem>().Count > 0, 20));
        _App.RunFor(4);

        var director = Assert.Single(_App.Stage.FindAll<FollowerItem>());
        // The target lies along x and the ship faces along z, so the director should stand 90
        // degrees to her heading, give or take 5.
        Assert.Equal(90, director.Transform.Forward.Heading() - world.Get<TransformData>(ship).Forward.Heading(), 5f);
    }

    [Fact]
    public void The_hatches_of_a_submarine_open_over_the_missiles_that_are_chosen_and_can_be_fired()
    {
        var world = _Range.World;
        var ship = world.Instantiate(
            world.Prototypes.Get(PrefabPaths.Ships + "pawn_ship_submarine_khelmarrow"), Vector3.Zero, Quaternion.Identity);
        world.Add<LocalVisibleTag>(ship);
        // The id 2 links the group to the ship's selection, and the ship's buffer holds the
        // group's entity. The hatches need the chosen group to be available too.
        var missiles = world.Create(new SocketGroupId { Id = 2 });
        world.Add(missiles, new WeaponGroupData { Available = true });
        world.Buffer<SocketGroupElementData>(ship).Add(new SocketGroupElementData { Entity = missiles });
        world.Add(ship, new SelectedWeaponGroupData { Id = 2 });
        Assert.True(_App.RunUntil(() => Openings().Count == 2, 20));
        Assert.True(_App.RunUntil(() => Openings().TrueForAll(open => open > 90), 3));

        // The group stays selected, so it is the loss of availability alone that closes the
        // hatches.
        world.Get<WeaponGroupData>(missiles).Available = false;
        Assert.True(_App.RunUntil(() => Openings().TrueForAll(open => open < 1), 3));

        // How far a hatch is open is the angle between its up and its parent's up, so 0 is shut.
        List<float> Openings() => _App.Stage.FindAll<MeshRenderer>().Where(part => part.Object.Name == ModelView.Hatches)
            .Select(part => Vectors.Angle(part.Transform.Up, part.Transform.Parent!.Up)).ToList();
    }
}
