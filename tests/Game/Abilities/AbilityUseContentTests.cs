using Vantor.Behaviour;
using Vantor.Entities;
using Zeph.Abilities;
using Zeph.Bots;
using Zeph.Bots.Tasks;
using Zeph.Core;
using Zeph.Items;
using Zeph.Items.Records;

namespace Zeph.Tests.Abilities;

/// <summary>Whether players and bots can use an ability that is not automatic.</summary>
[Trait("Checks", "content")]
public sealed class AbilityUseContentTests
{
    [Fact]
    public void An_ability_that_is_called_active_has_a_button_and_bots_use_it()
    {
        using var app = new App();
        using var world = new World();
        var usedByBots = Below(Tree.Load(AITreeService.PATH_TO_BOT_AI).Root).OfType<UseAbility>().Select(node => node.Kind).ToHashSet();

        HashSet<string> faults = [];
        foreach (var item in ItemCatalogue.Shipped.All<AbilityItem>().Where(item => item.Stats.AbilityUseType == AbilityUseType.Active))
        {
            var kind = item.Stats.AbilityType;
            var ability = world.Prototypes.Get(PrefabPaths.Others + item.MainItemId);
            bool isAdvised = world.Has<HealAbilityTag>(ability) || world.Has<MissileDefenceTag>(ability);
            if (world.Has<PassiveAbilityTag>(ability))
                faults.Add($"content/{Item.Folder}/{item.Id}.json: the kind {kind} has no button, so its abilityUseType must be Passive");
            else if (!isAdvised && !usedByBots.Contains(kind))
                faults.Add($"content/BehaviourTrees/Captain/Abilities.txt: no bot uses the kind {kind}, which has a button");
        }

        Findings.AssertNone(faults);
    }

    static IEnumerable<Node> Below(Node node) => node.Children.SelectMany(Below).Prepend(node);
}
