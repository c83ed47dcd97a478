using Vantor.Bodies;
using Vantor.Entities;

namespace Vantor.Tests.Entities;

public sealed class BakingTests : IDisposable
{
    readonly App _App = new();
    readonly World _World = new();

    public void Dispose()
    {
        _World.Dispose();
        _App.Dispose();
    }

    [Fact]
    public void A_template_becomes_a_linked_prototype_of_the_objects_that_matter()
    {
        var shell = new Template("Test/shell", () => new SceneObject("shell"));
        var prototype = _World.Prototypes.Get(new Template("Test/ship", () =>
        {
            var hull = new SceneObject("hull");
            var top = new SceneObject("top", new SceneObject("mast", hull) { Transform = { LocalPosition = Vector3.UnitY } });
            top.Transform.LocalPosition = Vector3.UnitZ;
            _ = new SceneObject("decoration", hull);
            hull.Add(
                new Converter(baker => baker.Add(new Rigging(new Bearing(baker.Name, baker.EntityOf(top)), baker.Prototype(shell), []))));
            return hull;
        }));
        Assert.False(_World.Any(Query.Everything));

        var ship = _World.Instantiate(prototype, new Vector3(5, 0, 0), Quaternion.Identity);
        var rigging = _World.Get<Rigging>(ship);
        Assert.Equal((3, ship), (_World.Count(Query.Everything), _World.Buffer<LinkedElement>(ship)[0].Entity));
        Assert.Equal(new Vector3(5, 1, 1), _World.Get<WorldMatrix>(rigging.Nested.To).Position);
        Assert.Equal(("ship", _World.Prototypes.Get(shell)), (rigging.Nested.Note, rigging.Foreign));
    }

    [Fact]
    public void A_converter_that_fails_names_its_place_and_leaves_nothing_behind()
    {
        var template =
            new Template("Test/gun", () => new SceneObject("gun").Add(new Converter(baker => baker.Prototype("Test/none"))).Object);
        var message = Assert.Throws<PlainException>(() => _World.Prototypes.Get(template)).Message;
        Assert.Equal("Cannot convert Converter on 'gun' in 'Test/gun': There is no template 'Test/none'.", message);
        Assert.Equal(0, _World.EntityCount);
    }

    [Fact]
    public void A_fault_in_a_converters_code_is_logged_with_its_stack()
    {
        var template = new Template("Test/gun", () =>
            new SceneObject("gun").Add(new Converter(_ => throw new InvalidOperationException("jammed"))).Object);
        using var log = Log.Capture();
        Assert.Throws<PlainException>(() => _World.Prototypes.Get(template));
        Assert.Contains("jammed", Assert.IsType<InvalidOperationException>(Assert.Single(log.Entries).Exception).Message);
    }

    [Fact]
    public void The_entities_of_a_scene_come_and_go_with_it_and_need_no_world()
    {
        var map = new Template("Scenes/map", () =>
        {
            var root = new SceneObject("map") { Transform = { LocalPosition = new Vector3(0, 0, 50) } };
            new SceneObject("rock", root).Add(new ColliderAuthoring { Shape = ColliderShape.Sphere(5), Filter = new(8) });
            new SceneObject("crate", root).Add(new BodyAuthoring());
            return root;
        });
        _App.Stage.Load(map);
        Assert.Equal(0, _World.EntityCount);

        World.Current = _World;
        _World.Systems.Add(new BodySystem(), Phase.Fixed);
        _World.Run();
        _App.Stage.Load(map);
        _App.RunFor(1);
        Assert.True(_World.Bodies.CastRay(default, new Vector3(0, 0, 100), CollisionFilter.Against(8), out var hit));
        Assert.Equal(45, hit.Point.Z, 0.01f);
        Assert.InRange(_App.Stage.Find<BodyAuthoring>()!.Transform.Position.Y, -5.2f, -4.7f);

        _App.Stage.Unload(_App.Stage.Active);
        Assert.Equal(0, _World.EntityCount);
    }

    sealed class Converter(Action<Baker> bake) : Authoring
    {
        public override void Bake(Baker baker) => bake(baker);
    }
}
