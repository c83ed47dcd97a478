using Zeph.Items;
using Zeph.Items.Records;

namespace Zeph.Gallery.Models;

[GalleryScene("camouflages", "every camouflage on its own ship; --ship NAME chooses the hull")]
sealed class CamouflagesScene : SeaScene
{
    const int Columns = 3;
    const float Broadside = 270;

    protected override void OnCreated()
    {
        var item = ShipRoster.Require(Option("--ship") ?? "kessivar");
        float length = item.Model.Length;
        Open(new Vector3(0, 2.6f, -5.4f) * length, Vector3.Zero, fieldOfView: 24);
        foreach (var (index, camouflage) in ItemCatalogue.Shipped.All<CamouflageItem>().Index())
        {
            var place = new Vector3((index % Columns - 1) * 1.15f, 0, (index / Columns - 1.2f) * 1.35f) * length;
            ItemModels.Paint(Launch(item, place, Broadside, speed: 0), camouflage);
        }
    }
}
