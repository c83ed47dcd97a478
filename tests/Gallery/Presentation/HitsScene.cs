/*
 * Lays out small hit effects in a row, with two underwater explosions farther back, and repeats
 * them so that they can be compared side by side. Each is started early by the age at which it
 * should be seen, so all reach their chosen moment together.
 */
using Zeph.Gallery.Models;
using Zeph.Presentation.VFX;

namespace Zeph.Gallery.Presentation;

[GalleryScene("hits", "the small hits and shots in a row, and behind them blasts 1 and 6 metres deep; all show 6 seconds after the start")]
sealed class HitsScene : ActionScene
{
    protected override void OnCreated()
    {
        Open(new Vector3(0, 3, -13), new Vector3(0, 2, 10), 40);
        (string Name, float Height, float Age)[] hits =
            [("ShellHit", 1, 0.15f), ("Sparks", 1, 0.15f), ("SmallSplash", 0, 0.4f), ("LightShot", 1, 0.04f), ("AirBlast", -0.8f, 0.6f)];
        // Spaced 2.6 apart around the middle: five hits stand from -5.2 to 5.2.
        foreach (var (index, hit) in hits.Index())
            Every(Round - hit.Age, hit.Name, new Vector3(2.6f * index - 5.2f, hit.Height, -2));
        Every(Round - 1.1f, DrivenEffects.UnderwaterExplosion, new Vector3(-7, -1, 16));
        Every(Round - 1.3f, DrivenEffects.UnderwaterExplosion, new Vector3(7, -6, 16));
    }
}
