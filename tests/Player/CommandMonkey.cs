using System.Reflection;
using System.Text.Json;
using TamberLib.State.Commands;

namespace TamberLib.Simulated;

/// <summary>
/// Gives random commands of every kind, through the game's wrappers and frames, with a clock that jumps both ways and with restarts. Then
/// backends in other countries replay the log.
/// </summary>
public static class CommandMonkey
{
    const string Reset = "ClearPlayerStates";

    /// <summary>
    /// The chances after each command. A reset is drawn as often as any other, and then mostly left out, so that players grow rich.
    /// </summary>
    const float ChanceOfFrameEnd = 0.4f, ChanceOfRestart = 0.002f, ChanceOfLeap = 0.002f, ChanceOfReset = 0.01f;

    static readonly JsonSerializerOptions _Json = new() { IncludeFields = true };

    static readonly MethodInfo[] _Commands =
    [
        .. typeof(SharedLogicCommand).GetNestedTypes()
            .SelectMany(module => module.GetMethods(BindingFlags.Public | BindingFlags.Static))
            .OrderBy(method => $"{method.DeclaringType!.Name}_{method.Name}", StringComparer.Ordinal),
    ];

    /// <param name="Faults">One line for each command after which the books did not balance.</param>
    /// <param name="Payments">How many commands have taken something from the player, by name.</param>
    public sealed record Outcome(List<string> Faults, Dictionary<string, int> Payments, int Hash, int[] HashesOfReplays);

    /// <exception cref="InvalidOperationException">A command has thrown.</exception>
    public static Outcome Run(int commands, uint seed)
    {
        using var player = new TestPlayer();
        var dice = new SeededRandom(seed);
        var arguments = new WildArguments(player, seed + 1);
        List<string> faults = [];
        Dictionary<string, int> payments = [];

        // A reset ends a session: game and backend both load the profile again after it.
        List<List<Command>> sessions = [[]];
        int sent = 0;
        while (sent < commands)
        {
            var command = dice.Pick(_Commands);
            if (command.Name == Reset && !dice.Chance(ChanceOfReset))
                continue;

            player.Now += dice.Chance(ChanceOfLeap)
                ? TimeSpan.FromDays(dice.Range(-300, 400))
                : TimeSpan.FromMinutes(dice.Range(-200, 260));
            object?[] values = arguments.For(command);
            var auditor = new Auditor(player);
            sent++;
            object? result = Send(command, values, sent);
            if (auditor.FindFault(command.Name, values, result) is { } fault)
                faults.Add($"{Describe(command, values, sent)}: {fault}");
            if (auditor.SawPayment)
                payments[command.Name] = payments.GetValueOrDefault(command.Name) + 1;

            sessions[^1].Add(SharedLogicCommand.CommandProcessor.RAMBuffer.commandsList[^1]);
            if (dice.Chance(ChanceOfFrameEnd))
                SharedLogicCommand.CommandProcessor.RunSyncStep();
            if (command.Name == Reset)
                sessions.Add([]);
            if (command.Name == Reset || dice.Chance(ChanceOfRestart))
                player.Restart();
        }

        int[] replays = ForeignBackend.HashesAfter(player.Logic.PlayerId, sessions);
        return new Outcome(faults, payments, player.Logic.GetStateControlHash(), replays);
    }

    static object? Send(MethodInfo command, object?[] values, int number)
    {
        try
        {
            return command.Invoke(null, values);
        }
        catch (TargetInvocationException failure)
        {
            throw new InvalidOperationException(Describe(command, values, number) + " has thrown.", failure.GetBaseException());
        }
    }

    static string Describe(MethodInfo command, object?[] values, int number) =>
        $"Command {number}, {command.DeclaringType!.Name}.{command.Name}{JsonSerializer.Serialize(values, _Json)}";
}
