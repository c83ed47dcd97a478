using Quill.EcsView;
using Quill.Protocol;
using Vantor.Bodies;
using Zeph.Items.Records;

namespace Zeph.Prefabs;

/// <summary>Pieces that templates of several kinds are put together from.</summary>
static class PrefabParts
{
    /// <summary>A template whose root is named after the end of its path and handed to <paramref name="fill"/>.</summary>
    public static Template Prefab(string path, Action<SceneObject> fill) => new(path, () =>
    {
        var root = new SceneObject(Path.GetFileName(path));
        fill(root);
        return root;
    });

    /// <summary>A template that is one object with one authoring.</summary>
    public static Template Prefab<T>(string path) where T : Authoring, new() => Prefab(path, root => root.Add<T>());

    public static SceneObject Marker(this SceneObject parent, string name, Vector3 position, float yaw = 0) =>
        new(name, parent) { Transform = { LocalPosition = position, LocalRotation = Rotations.Euler(0, yaw, 0) } };

    /// <summary>Names the view after the template.</summary>
    public static void AddView(this SceneObject root) => root.Add(new ViewAuthoring { Id = ViewIds.Of(root.Name) });

    public static void AddCollider(this SceneObject root, ColliderShape shape, uint category, CollisionResponse response) =>
        root.Add(new ColliderAuthoring { Shape = shape, Filter = new CollisionFilter(category), Response = response });

    /// <summary>A rail from bow to stern that stops short of both, where shells would miss the narrow ends.</summary>
    public static void AddAimRail(this SceneObject root, float length, float height) => root.Add(new AimRailDataAuthoring
    {
        Start = root.Marker("RailStart", new Vector3(0, height, 0.4f * length)),
        End = root.Marker("RailEnd", new Vector3(0, height, -0.4f * length)),
    });

    /// <summary>All that makes an object a pawn that can be seen and hurt.</summary>
    public static void AddPawn(this SceneObject root, Survival survival)
    {
        root.Add<BasePawnAuthoring>();
        root.Add<HitableAuthoring>();
        root.Add<RicochetChancePawnAuthoring>();
        root.Add(new AmmoDetonationPawnAuthoring
        {
            ResistanceChance = survival.AmmoDetonationResistance,
            DamagePercent = survival.AmmoDetonationDamagePercent,
        });
        root.Add(new StatusEffectPawnAuthoring
        {
            StatusEffectResistances =
            [
                new(StatusEffectType.Fire, survival.FireResistance),
                new(StatusEffectType.Sink, survival.SinkResistance),
            ],
            StatusEffectSectorCount = survival.StatusEffectSectorCount,
        });
        root.AddView();
    }
}
