namespace Quill.Contexts.Transitions;

/// <summary>Loads scenes by name, or by an enumeration whose members are the names.</summary>
public interface ISceneManager
{
    /// <summary>The callback receives whether the scene has loaded.</summary>
    void LoadScene(Enum sceneId, Action<bool>? callback = null, SceneLoad mode = SceneLoad.Alone);

    void LoadScene(string sceneName, Action<bool>? callback = null, SceneLoad mode = SceneLoad.Alone);

    /// <summary>Throws when the name of the active scene is not a member. Case does not matter.</summary>
    T GetActiveSceneId<T>() where T : struct, Enum;

    Operation UnloadScene(string sceneName);
}
