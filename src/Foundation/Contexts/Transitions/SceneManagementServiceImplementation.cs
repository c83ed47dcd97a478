using Quill.Contexts.Transitions;

namespace Zeph.Contexts.Transitions;

/// <summary>The game's scene manager: a scene that is loaded beside another becomes the active one.</summary>
public sealed class SceneManagementServiceImplementation : SceneManagementService
{
    public override void LoadScene(string sceneName, Action<bool>? callback = null, SceneLoad mode = SceneLoad.Alone) =>
        base.LoadScene(sceneName, loaded => Finish(sceneName, loaded, callback), mode);

    static void Finish(string sceneName, bool loaded, Action<bool>? callback)
    {
        // After a failure the same scene may be there twice for a moment; the newer one is meant.
        var stage = App.Current.Stage;
        if (loaded)
            stage.Active = stage.Loaded.Last(scene => scene.Name == sceneName);
        callback?.Invoke(loaded);
    }
}
