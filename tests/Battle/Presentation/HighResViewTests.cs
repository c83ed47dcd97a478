using Vantor.Entities;
using Zeph.Detection;
using Zeph.Items;
using Zeph.Items.Records;
using Zeph.Models;
using Zeph.Physics;
using Zeph.Prefabs;
using Zeph.Presentation;
using Zeph.Weapons;

namespace Zeph.Tests.Presentation;

public sealed class HighResViewTests : IDisposable
{
    readonly App _App = new(new AppOptions { HasScenery = true });
    readonly ViewRange _Range = new();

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
        Assert.Equal([false, true], Views().ConvertAll(view => view.Shown is not null));

        Assert.True(_App.RunUntil(() => Views() is [{ Shown: not null }], 20));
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
        Assert.Equal(90, director.Transform.Forward.Heading() - world.Get<TransformData>(ship).Forward.Heading(), 5f);
    }
}
