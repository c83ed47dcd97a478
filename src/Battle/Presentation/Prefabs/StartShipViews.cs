using Quill.EcsView;
using Zeph.CameraControl;
using Zeph.EcsView;

namespace Zeph.Presentation.Prefabs;

/// <summary>The view that lets the camera follow all ships of the first-ship scene at once.</summary>
static class StartShipViews
{
    const string Name = "StartShipCameraTarget";

    /// <summary>The group is framed like a ship of this length, in metres.</summary>
    const float GroupLength = 50;

    [TemplateFamily(PrefabEntityViewConfig.Folder)]
    static IEnumerable<Template> All() => [ViewItems.View(PrefabEntityViewConfig.Folder, Name, Fill)];

    static void Fill(SceneObject root)
    {
        root.Add<TransformView>();
        CameraTargets.AddStartShip(root, GroupLength);
    }
}
