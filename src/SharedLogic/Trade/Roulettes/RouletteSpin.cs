using TamberLib.Fleet.Inventory;
using TamberLib.State.Numbers;

namespace TamberLib.Trade.Roulettes;

/// <summary>
/// One spin. It needs no profile, so that designers can spin a copy as often as they like. Prizes with a target roll get more likely with
/// every spin that misses them, until they are certain; the remaining chance is shared by the others, by weight.
/// </summary>
public static class RouletteSpin
{
    // The chance of a prize with a target roll is the mean of a curve that rises steeply just before the target and of a gentle line.
    const decimal DropRouletteConst1 = 1.03m;
    const decimal DropRouletteConst2 = 0.005m;
    const decimal Half = 0.5m;

    /// <summary>Returns one slot, or all that have reached their target on the same spin. Empty only if no prize is left.</summary>
    /// <param name="random">Returns a number from 0 to below 1.</param>
    public static List<DropRouletteSlotState> RotateRoulette(
        DropRouletteState roulette, Action<List<AddItemRequest>> grant, Func<decimal> random)
    {
        var open = roulette.Slots.FindAll(slot => slot.CanTakeMore);
        if (open.Count == 0)
            return [];

        roulette.AlreadyRotatedCount++;
        int rotation = roulette.AlreadyRotatedCount;
        var won = open.FindAll(slot => slot.ForceGive(rotation));
        if (won.Count == 0)
            won.Add(Draw(open, rotation, random));
        foreach (var slot in won)
        {
            slot.TakenCount++;
            slot.LastTakenRoll = rotation;
            grant([new AddItemRequest(slot.Item.ItemTypeId, slot.Item.Amount)]);
        }

        return won;
    }

    /// <summary>The chance of a slot with a target roll on the spin with this number, unless that spin must give it.</summary>
    public static decimal CalculateDropProbability(int rotation, DropRouletteSlotState slot) =>
        CalculateDropProbability(rotation - slot.LastTakenRoll, slot.TargetRoll);

    /// <param name="currentRotation">Spins since the prize was last won.</param>
    public static decimal CalculateDropProbability(int currentRotation, int targetRotation)
    {
        decimal distance = currentRotation - targetRotation + 1 - DropRouletteConst1;
        decimal steep = -1 / distance - 1 / (targetRotation - (1 - DropRouletteConst1));
        decimal gentle = currentRotation * DropRouletteConst2 / targetRotation;
        return Half * (DropRouletteConst1 * steep) + Half * gentle;
    }

    /// <summary>The chance of each slot on the next spin. They add up to 1, or to more when that spin must give several.</summary>
    public static List<decimal> NextChances(DropRouletteState roulette)
    {
        int rotation = roulette.AlreadyRotatedCount + 1;
        var open = roulette.Slots.FindAll(slot => slot.CanTakeMore);
        var forced = open.FindAll(slot => slot.ForceGive(rotation));
        if (forced.Count > 0)
            return roulette.Slots.ConvertAll(slot => forced.Contains(slot) ? 1m : 0);

        decimal targeted = open.Where(slot => slot.TargetRoll >= 1).Sum(slot => CalculateDropProbability(rotation, slot));
        decimal rest = Math.Max(0, 1 - targeted);
        int weights = open.Where(slot => slot.TargetRoll < 1).Sum(slot => slot.Weight);
        var lastResort = weights > 0 ? null : open.MinBy(slot => slot.TargetRoll);
        return roulette.Slots.ConvertAll(slot => OwnChance(slot) + (slot == lastResort ? rest : 0));

        decimal OwnChance(DropRouletteSlotState slot) => slot switch
        {
            { CanTakeMore: false } => 0,
            { TargetRoll: >= 1 } => CalculateDropProbability(rotation, slot) / Math.Max(1, targeted),
            _ => rest * slot.Weight / Math.Max(1, weights),
        };
    }

    static DropRouletteSlotState Draw(List<DropRouletteSlotState> open, int rotation, Func<decimal> random)
    {
        var targeted = open.FindAll(slot => slot.TargetRoll >= 1);
        var chances = targeted.ConvertAll(slot => CalculateDropProbability(rotation, slot));
        decimal total = Math.Max(1, chances.Sum());

        decimal roll = random();
        decimal sum = 0;
        foreach (var (slot, chance) in targeted.Zip(chances))
        {
            sum += chance / total;
            if (roll <= sum)
                return slot;
        }

        // A key always buys something, even from a roulette whose ordinary prizes are used up.
        var ordinary = open.FindAll(slot => slot.TargetRoll < 1);
        return ProportionValue.ChooseByPredefinedRandom(ordinary, slot => slot.Weight, random()) ?? open.MinBy(slot => slot.TargetRoll)!;
    }
}
