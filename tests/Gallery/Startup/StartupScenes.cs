/*
 * Shows the loading screen from its template, and for the failure scene then reports an invented
 * broken file, so the message appears over the screen where a start-up would stop.
 */
using Zeph.UI;

namespace Zeph.Gallery.Startup;

[GalleryScene("loading", "the loading screen")]
[GalleryScene("failure", "what the player sees when the start-up stops at a broken file")]
sealed class StartupScenes : GalleryScene
{
    protected override void OnCreated()
    {
        Templates.Get(Stage.SceneFolder + "Loading").Instantiate(Object);
        if (SceneName == "failure")
            Failures.CannotStart(new ContentException("content/Config/ChatConfig.json", "line 3 ends early"));
    }
}
