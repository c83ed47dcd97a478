/*
 * Sends the commands of the drop roulette. The two rotations return the slots that the module
 * gives back, while the refresh and the marking of lapsed keys return nothing. The normal and the
 * premium roulette have separate records, so the type tells a log which one was turned.
 */
using TamberLib.Trade.Roulettes;

namespace TamberLib.State.Commands;

public static partial class SharedLogicCommand
{
    public static class DropRouletteModule
    {
        [SharedCommand]
        public static void RefreshDropRoulette() => Send(new DropRouletteModule_RefreshDropRoulette());

        [SharedCommand]
        public static void SetLapsedKeysSeen() => Send(new DropRouletteModule_SetLapsedKeysSeen());

        /// <summary>
        /// Without whenRefused the result would be null when commands are no longer accepted. The
        /// empty list lets callers loop over the result without a check.
        /// </summary>
        [SharedCommand]
        public static List<DropRouletteSlotState> RotateNormalRoulette(int count) =>
            Send(new DropRouletteModule_RotateNormalRoulette(count), whenRefused: []);

        [SharedCommand]
        public static List<DropRouletteSlotState> RotatePremiumRoulette(int count) =>
            Send(new DropRouletteModule_RotatePremiumRoulette(count), whenRefused: []);
    }
}

[MessagePackObject]
public sealed record DropRouletteModule_RefreshDropRoulette : ICommand<DropRouletteModule>
{
    public void Run(DropRouletteModule module) => module.RefreshDropRoulette();
}

[MessagePackObject]
public sealed record DropRouletteModule_SetLapsedKeysSeen : ICommand<DropRouletteModule>
{
    public void Run(DropRouletteModule module) => module.SetLapsedKeysSeen();
}

/// <summary>
/// Only the count is stored, not the slots won. A replay calls the module again and has to reach
/// the same result from the state.
/// </summary>
[MessagePackObject]
public sealed record DropRouletteModule_RotateNormalRoulette([property: Key(1)] int count)
    : ICommand<DropRouletteModule, List<DropRouletteSlotState>>
{
    public List<DropRouletteSlotState> Run(DropRouletteModule module) => module.RotateNormalRoulette(count);
}

[MessagePackObject]
public sealed record DropRouletteModule_RotatePremiumRoulette([property: Key(1)] int count)
    : ICommand<DropRouletteModule, List<DropRouletteSlotState>>
{
    public List<DropRouletteSlotState> Run(DropRouletteModule module) => module.RotatePremiumRoulette(count);
}
