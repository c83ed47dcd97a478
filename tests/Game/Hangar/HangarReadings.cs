/*
 * Gives tests of the port short ways to read what the camera shows, to raise and merge units, and
 * to measure a shell's damage in battle. The members extend BootedGame and keep no state of their
 * own; they work through the game's services, its entities and the open panels. OpenMerge has to
 * come before MergeWithSpare, which clicks on the panel that it opened. DamageOfOneShell needs a
 * battle that is starting or under way, and changes it: the bots' AI stays off and the camera
 * stays on the enemy.
 */
using Quill.EcsView;
using Quill.Net;
using Quill.Protocol.Snapshots;
using TamberLib.Fleet.Upgrades;
using Vantor.Controls;
using Vantor.Entities;
using Zeph.Core;
using Zeph.Core.Lookup;
using Zeph.Hangar;
using Zeph.Lifecycle;
using Zeph.Match;
using Zeph.Models;
using Zeph.Net;
using Zeph.Profile.Inventory;
using Zeph.Projectiles;
using Zeph.Signals;
using Zeph.Toolbox;
using Zeph.Weapons;

namespace Zeph.Tests.Hangar;

/// <summary>Reads the state of the ships in port, and upgrades and merges what they carry.</summary>
static class HangarReadings
{
    extension(BootedGame game)
    {
        /// <summary>The template of the ship, escort or weapon that the camera follows.</summary>
        public string LookedAt => game.World.Get<ItemIdData>(game.World.First<CameraTargetTag>()).ItemId;

        public string ModelOf(string itemId) => game.Get<InventoryService>().GetTemplateId(itemId);

        /// <summary>The templates of all weapons in a slot of the ship that the camera follows.</summary>
        public List<string> WeaponsShown(int slot)
        {
            // The camera may follow the ship herself or something she carries, and in the second
            // case the carrier is the ship. A weapon's slot number is read from its owner, and
            // weapons with a hidden view are left out.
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

        // The entity must have a view with a model somewhere beneath it, or the call throws; null
        // stands for a model without camouflage.
        public CamouflagePaint? PaintOf(Entity entity) =>
            game.Get<ECSViewService>().GetEntityView(entity)!.Object.Find<ModelView>(Scope.Descendants)!.Camouflage;

        public void RaiseToHighestLevel(string unitId)
        {
            const int MaxTries = 500;
            var upgrades = game.Get<UpgradeItemsService>();
            // The price names the currency to give, so the unit's kind does not matter here.
            game.Give(upgrades.GetUpgradePrice(unitId, ItemMergeModule.LevelStatId).ItemId, 1_000_000);
            for (int tries = 0; !game.Get<ItemMergeModule>().HasMaxStatLevel(unitId); tries++)
            {
                // An upgrade that is refused would leave the loop running for ever, so the test
                // fails after 500 tries.
                Assert.True(tries < MaxTries, "The unit does not reach its highest level");
                upgrades.UpgradeItem(
                    unitId, ItemMergeModule.LevelStatId, upgrades.GetPossibleUpgradeId(unitId, ItemMergeModule.LevelStatId));
            }
        }

        public void OpenMerge(string unitId)
        {
            game.Get<MergeService>().OpenMergePanel(unitId);
            game.Wait();
        }

        /// <summary>Chooses the first spare unit on the open screen, and merges.</summary>
        public void MergeWithSpare()
        {
            var panel = game.Get<MergePanel>();
            // The spare unit is chosen before the merge button is clicked. Without a candidate the
            // index throws.
            game.Click(panel.Candidates.Views[0]);
            game.Click(panel.ActiveMergeButton);
        }

        /// <summary>
        /// In a battle: places an enemy ahead of the player's bow, fires, and returns the damage of one hit as the room counts it.
        /// </summary>
        public float DamageOfOneShell(out Entity ship)
        {
            const float Distance = 70, EyeHeight = 8;
            game.RunUntil(() => game.Get<GameStateService>().CurrentGameState == GameState.InProgress, limitSeconds: 20);
            game.Get<Zeph.Bots.AIService>().DisableAI();

            var world = game.World;
            var own = world.MainPawnOf(game.Get<PlayerIdsService>().LocalShortPlayerId);
            ship = own;
            var enemy = world.GetEntities<MainPawnTag>().First(other => world.TeamOf(other) != world.TeamOf(own));
            var pose = world.Get<TransformData>(own);
            // The enemy lies 70 metres ahead at height 0, turned to the player's right, and so
            // shows her broadside.
            world.Place(enemy, new TransformData((pose.Position + pose.Forward * Distance).WithY(0), Rotations.Look(pose.Right.WithY(0))));
            // A ricochet would change the damage of a hit by chance.
            world.Get<RicochetChanceData>(enemy).Chance = 0;
            // The view is set again at every camera update, so the aim follows both ships if they
            // move.
            game.Get<CameraUpdatePoint>().OnUpdate += () =>
            {
                var eye = world.PositionOf(own) + Vectors.Up * EyeHeight;
                var look = Rotations.Look(world.PositionOf(enemy) - eye);
                world.Singleton<CameraInfo>() = new() { Position = eye, Forward = look.Forward(), Right = look.Right(), Up = look.Up() };
            };

            uint target = world.Get<GameEntityId>(enemy).Id;
            var referee = game.Get<OfflineGameServer>().Room!.Container.Require<Quill.Referee.Damage.HealthService>();
            // Collecting starts before the key is pressed, so that the first hit is not missed.
            var hits = game.Collect<DamageSignal>();
            float health = Health();
            game.App.Input[Key.Space].Press();
            game.RunUntil(() => Health() < health, limitSeconds: 40);
            // Several shells may have struck by the time the loss is seen, so it is divided by the
            // number of different sources. A loss of 90 with signals from 4, 4, 5 and 6 gives 90 /
            // 3 = 30.
            return (health - Health()) / hits.Where(hit => hit.TargetId == target).DistinctBy(hit => hit.SourceId).Count();

            float Health() => referee.TryGetDamagableState(target, out var state) ? state.HealthAmount : 0;
        }
    }
}
