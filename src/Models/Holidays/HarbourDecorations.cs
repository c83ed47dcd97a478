/*
 * Hangs a holiday's decoration under one root object placed at the quay of the map's first
 * harbour, so the map needs at least one. Fixed parts become a single model, while floats and
 * fliers are separate objects with their own motion, which take turns with a few shared models.
 */
using Zeph.Models.Land;

namespace Zeph.Models.Holidays;

/// <summary>Creates a holiday's decoration of a map's first harbour as scene objects.</summary>
public static class HarbourDecorations
{
    const int Kinds = 4, Floats = 18, Fliers = 7;
    const float FloatSize = 1.1f;

    public static SceneObject Build(HarbourDecoration decoration, MapLayout map, SceneObject parent)
    {
        var root = new SceneObject("Decoration", parent);
        var quay = map.Harbours[0].Quay;
        root.Transform.SetPose(quay.Position, quay.Rotation);
        root.Add(new ModelView { Source = () => new Model(new DecorationWorks(decoration).BuildAshore()), IsScenery = true });

        // Floats and fliers draw from this one sequence, so an added or removed draw for the
        // floats also moves the fliers.
        var dice = new SeededRandom(TextHash.Of(map.AssetName));
        if (decoration.Floats != Float.None)
        {
            // They lie between the breakwaters and the route of passing ships.
            var models = Shared(number => new DecorationWorks(decoration).BuildFloat(number));
            for (int i = 0; i < Floats; i++)
            {
                var place = quay.Moved(new Vector2((i - Floats / 2f) * 6 + dice.Range(-2f, 2f), dice.Range(76f, 89f)));
                var riding = new RidingHull { Length = FloatSize, Beam = FloatSize, Place = place with { Heading = dice.Range(0f, 360f) } };
                // The local position is zero because the place on the water is handed to the
                // RidingHull instead.
                Add("Float", Vector3.Zero, models[i % Kinds], riding);
            }
        }

        if (decoration.Fliers != Flier.None)
        {
            var models = Shared(number => new DecorationWorks(decoration).BuildFlier(number));
            for (int i = 0; i < Fliers; i++)
            {
                var place = new Vector3((i - Fliers / 2f) * 17 + dice.Range(-4f, 4f), dice.Range(13f, 27f), dice.Range(20f, 60f));
                Add("Flier", place, models[i % Kinds], new Hovering());
            }
        }

        return root;

        void Add(string name, Vector3 place, Lazy<Model> model, Component motion)
        {
            var host = new SceneObject(name, root);
            host.Transform.LocalPosition = place;
            host.Transform.LocalEuler = new Vector3(0, dice.Range(0f, 360f), 0);
            host.Add(new ModelView { Source = () => model.Value, IsScenery = true });
            host.Add(motion);
        }

        // Nothing is built until a view first asks for its model. Objects whose numbers differ by
        // a multiple of Kinds then get the same instance: floats 0, 4, 8, 12 and 16 share one.
        static Lazy<Model>[] Shared(Func<int, Building.Geometry> build) =>
            [.. Enumerable.Range(0, Kinds).Select(number => new Lazy<Model>(() => new Model(build(number))))];
    }
}
