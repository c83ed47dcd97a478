using Quill.EcsView;
using TamberLib.Commands;
using Vantor.Entities;
using Zeph.Core;
using Zeph.Core.Lookup;
using Zeph.Lifecycle;
using Zeph.Models;
using Zeph.Profile.Inventory;
using Zeph.Weapons;

namespace Zeph.Tests.Hangar;

/// <summary>What the hangar's tests give to the player, and what they read off the ships in port.</summary>
static class HangarReadings
{
    extension(BootedGame game)
    {
        /// <summary>The template of the ship, escort or weapon that the camera follows.</summary>
        public string LookedAt => game.World.Get<ItemIdData>(game.World.First<CameraTargetTag>()).ItemId;

        /// <returns>The item id.</returns>
        public string Give(string templateId, int count = 1)
        {
            SharedLogicCommand.PromoModule.UsePromo(
                "GIFT", "AddItems", $$"""{ "Items": [{ "ItemId": "{{templateId}}", "Count": {{count}} }] }""");
            game.App.Step();
            return game.Get<InventoryService>().GetItemIds(templateId)[^1];
        }

        public string ModelOf(string itemId) => game.Get<InventoryService>().GetTemplateId(itemId);

        /// <summary>The templates of all weapons that stand in a slot of the ship that the camera is with.</summary>
        public List<string> WeaponsShown(int slot)
        {
            var world = game.World;
            var target = world.First<CameraTargetTag>();
            var ship = world.Has<MainPawnTag>(target) ? target : world.CarrierOf(target);
            return
            [
                .. from weapon in world.GetEntities([typeof(SocketCameraData)], [typeof(HideWeaponViewTag)])
                   where world.CarrierOf(weapon) == ship && world.Get<SocketGroupId>(world.OwnerOf(weapon)).Id == slot
                   select world.Get<ItemIdData>(weapon).ItemId,
            ];
        }

        public CamouflagePaint? PaintOf(Entity entity) =>
            game.Get<ECSViewService>().GetEntityView(entity)!.Object.Find<ModelView>(Scope.Descendants)!.Camouflage;
    }
}
