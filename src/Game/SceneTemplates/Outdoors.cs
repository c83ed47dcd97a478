using Vantor.Drawing.Outdoors;
using Vantor.Drawing.Rigs;

namespace Zeph.SceneTemplates;

/// <summary>What the scenes under the open sky have in common.</summary>
static class Outdoors
{
    /// <summary>The root of a scene with sea, sky and a main camera.</summary>
    public static SceneObject OpenSea(string name, Mood mood)
    {
        var root = new SceneObject(name);
        new SceneObject("Seascape", root).Add(new Seascape { Mood = mood });
        new MainCamera(root);
        return root;
    }

    /// <summary>The root of a scene on a map: land, sea, sky and a main camera, with waves for hulls and a choice of weathers.</summary>
    public static SceneObject Around(
        MapLayout map, bool withBodies, IReadOnlyList<string>? weathers = null, EnvironmentSettingsData? forced = null)
    {
        var root = new SceneObject(map.Name);
        var seascape = OceanController.Build(Mood.Load(map.Mood), root).Seascape;
        root.Add(new FogController { Seascape = seascape });
        root.Add(new HaloRenderer { Seascape = seascape });
        root.Add(new LensFlareController { Seascape = seascape });
        root.Add(new ShadowsBufferGenerator { Seascape = seascape });
        root.Add(new WindController { WindSettings = new WindSettings(root) });
        root.Add(new EnvironmentSettingsInitializer
        {
            Seascape = seascape,
            EnvironmentWhiteList = [.. (weathers ?? []).Select(name => new EnvironmentSettingsData(name))],
            PreviewEnvironment = forced,
        });
        new MainCamera(root);
        root.Add(new CameraUpdatePoint());
        LandObjects.Build(map, root, withBodies);
        return root;
    }

    public static RigCamera VirtualCamera(string name, SceneObject parent, float fieldOfView) =>
        new SceneObject(name, parent).Add(new RigCamera { FieldOfView = fieldOfView });
}
