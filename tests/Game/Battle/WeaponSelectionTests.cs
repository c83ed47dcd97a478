/*
 * Starts a test drive and follows which of the ship's weapon groups are selected, at the start and
 * after each request to change the choice.
 */
using Vantor.Entities;
using Zeph.Core;
using Zeph.Weapons;

namespace Zeph.Tests.Battle;

public sealed class WeaponSelectionTests
{
    [Fact]
    public void A_new_ship_selects_its_first_weapon_a_choice_leaves_automatic_ones_on_and_no_request_stays()
    {
        using var battle = TestBattle.TestDrive("tarrick");
        var world = battle.World;
        battle.Wait(0.1);
        Assert.True(world.First<TargetGameEntityId>().IsNull);

        var ship = battle.OwnShip;
        var groups = world.Buffer<SocketGroupElementData>(ship).Select(group => group.Entity).ToList();
        var automatic = groups.Where(world.Has<AutoFireWeaponTag>).Select(IdOf).ToList();
        var manual = groups.Select(IdOf).Except(automatic).Order().ToList();
        Assert.NotEmpty(automatic);
        AssertInHand(manual[0]);
        // Asking for an automatic group keeps the manual choice that was made before, while an id
        // that no group has clears it to -1.
        foreach (var (asked, held) in new[] { (manual[1], manual[1]), (automatic[0], manual[1]), (int.MaxValue, -1) })
        {
            world.CreateSelectedSocketGroupEntity(asked, world.Get<GameEntityId>(ship).Id);
            battle.Wait(0.1);
            AssertInHand(held);
        }

        int IdOf(Entity group) => world.Get<SocketGroupId>(group).Id;

        void AssertInHand(int id)
        {
            Assert.Equal(id, world.Get<SelectedWeaponGroupData>(ship).Id);
            var selected = groups.Where(world.IsEnabled<SelectedSocketGroupTag>).Select(IdOf);
            // The automatic groups are expected in each case, and -1 is dropped from the list
            // because it stands for no group at all.
            Assert.Equal(automatic.Append(id).Where(on => on >= 0).Order(), selected.Order());
        }
    }
}
