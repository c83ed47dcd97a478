using TamberLib.State.Commands;
using Zeph.Profile.Challenges;
using Zeph.Profile.Challenges.Handlers;
using Zeph.Shell;

namespace Zeph.Tests.Pass;

/// <summary>
/// Several screens offer the same action, so the service that gives the command reports it to the challenges. If a screen reported it, it
/// would count on that screen alone.
/// </summary>
public sealed class DeedSourceTests
{
    [Fact]
    public void Deeds_that_challenges_count_are_reported_by_no_screen_and_in_port_by_the_service_that_gives_the_command()
    {
        var heard = ChallengesServiceBase.HandlersTypes.Values.Select(SignalOf).OfType<Type>().ToHashSet();
        var types = GameTypes.Assemblies.SelectMany(assembly => assembly.GetTypes()).ToLookup(TypeUse.Outermost);
        var makers = types.Select(type => (Type: type.Key, Deeds: type.SelectMany(TypeUse.MadeBy).Where(heard.Contains).ToHashSet()))
            .Where(maker => maker.Deeds.Count > 0).ToList();

        Assert.Empty(heard.Except(makers.SelectMany(maker => maker.Deeds)));
        Findings.AssertNone([.. makers
            .Where(maker => IsScreen(maker.Type) || (IsOfPort(maker.Type) && !types[maker.Type].Any(GivesCommands)))
            .Select(maker => $"{maker.Type.Name} makes {string.Join(", ", maker.Deeds.Select(deed => deed.Name))}")]);
    }

    static Type? SignalOf(Type? handler) => handler switch
    {
        null => null,
        { IsGenericType: true } when handler.GetGenericTypeDefinition() == typeof(EventOnSignalChallengeHandler<>) =>
            handler.GetGenericArguments()[0],
        _ => SignalOf(handler.BaseType),
    };

    /// <summary>Windows, panels and widgets are components.</summary>
    static bool IsScreen(Type type) => type.IsAssignableTo(typeof(Component))
        || type.BaseType is { IsGenericType: true } parent && parent.GetGenericTypeDefinition() == typeof(MenuScreenService<>);

    static bool IsOfPort(Type type) => type.Assembly == typeof(MenuScreenService<>).Assembly;

    static bool GivesCommands(Type type) => TypeUse.Of(type).Any(used => used.DeclaringType == typeof(SharedLogicCommand));
}
