using Quill.Contexts.Transitions;
using Quill.Tasks;
using VantorDI;

namespace Zeph.Tests.Hosting;

/// <summary>Loads a scene without the transition that the game shows between its own.</summary>
sealed class LoadTestSceneTask(Enum sceneId) : Task
{
    [Dependency] readonly ISceneManager _SceneManager = null!;

    public override void Run() => _SceneManager.LoadScene(sceneId, Loaded);

    void Loaded(bool success)
    {
        if (success)
            OnComplete(this);
        else
            OnFailed(this, new ArgumentException($"error on loading {sceneId}"));
    }
}
