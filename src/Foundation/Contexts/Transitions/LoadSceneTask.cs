using Quill.Tasks;
using Quill.Toolbox;
using VantorDI;

namespace Quill.Contexts.Transitions;

/// <summary>Loads a scene, and completes one frame after the scene manager has reported it loaded.</summary>
public class LoadSceneTask(Enum sceneId, SceneLoad mode = SceneLoad.Alone) : Task
{
    [Dependency] readonly VantorEventProvider _VantorEventProvider = null!;
    [Dependency] readonly ISceneManager _SceneManagementService = null!;

    public override void Run() => _SceneManagementService.LoadScene(sceneId, Loaded, mode);

    void Loaded(bool success)
    {
        if (success)
            _VantorEventProvider.Start(VantorUtils.CallAfter(Wait.NextFrame, () => OnComplete(this)));
        else
            OnFailed(this, new ArgumentException($"error on loading {sceneId}"));
    }
}
