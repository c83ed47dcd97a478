using Vantor.Drawing.Outdoors;

namespace Zeph.SceneTemplates;

/// <summary>The scenes that are shown on the way from one place to another.</summary>
static class PassageScenes
{
    [Template("Scenes/Loading")]
    static SceneObject Loading() => LoadingScreenView.Build();

    /// <summary>High over the open sea. It begins at the near camera, so the view is already moving when the white clears.</summary>
    [Template("Scenes/Matchmaking")]
    static SceneObject Matchmaking()
    {
        var root = Outdoors.OpenSea("Matchmaking", Mood.Load("dusk"));
        root.Find<MainCamera>(Scope.Descendants)!.Brain.BlendSeconds = 2.4f;
        var far = Outdoors.VirtualCamera("DefaultCamera", root, fieldOfView: 50);
        far.Transform.SetPose(new Vector3(0, 26, 60), Rotations.Euler(3, 0, 0));
        var near = Outdoors.VirtualCamera("NearCamera", root, fieldOfView: 58);
        near.Transform.SetPose(new Vector3(0, 6, 110), Rotations.Euler(5, 0, 0));
        (near.Priority, far.Priority) = (2, 1);
        root.Add(new MMCameraManager { NearCamera = near, DefaultCamera = far });
        MatchmakingScreen.Build(root);
        return root;
    }
}
