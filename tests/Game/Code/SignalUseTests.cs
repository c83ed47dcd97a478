/*
 * Finds signals with one end by reading the compiled code of the game's assemblies. The test first
 * records in _Arguments which type arguments are given to which generic parameters, then PassedTo
 * follows these links from the bus functions to the signals themselves. All types must be noted
 * before the first PassedTo, because a helper and its callers may lie in different assemblies.
 */
using System.Reflection;
using Quill.Referee;
using Quill.Room;
using Quill.Signals;
using Zeph.Signals;

namespace Zeph.Tests.Code;

/// <summary>
/// A signal with one end looks used and does nothing: one that is only fired reaches nobody, and a listener for one that is never fired
/// waits for ever. The exceptions are listed here with their reasons.
/// </summary>
public sealed class SignalUseTests
{
    /// <summary>
    /// An entry must keep exactly one end: the test also fails for a listed signal that has gained
    /// the other end or lost both.
    /// </summary>
    static readonly (string Reason, Type[] Signals)[] _OneEnded =
    [
        ("news that no feature has to act on",
        [
            typeof(AppRatedSignal), typeof(BattlePassChallengesTabOpenedSignal), typeof(BattlePassLevelChangedSignal),
            typeof(BattlePassNewEpicsStartedSignal), typeof(BattlePassPurchaseInitiatedSignal), typeof(LeaveChatChannelSignal),
            typeof(SnapshotReceivedSignal), typeof(StartRotateCameraSignal), typeof(UICanvasScalingInitializedSignal),
        ]),
        ("the room's course, which its services know from each other",
        [
            typeof(AllPlayersConnectedSignal), typeof(FinishGameSignal), typeof(MasterClientChangedSignal),
            typeof(Quill.Referee.PlayerLoseSignal), typeof(ServicesLoadedSignal),
        ]),
        ("an order that every feature may give, and none does", [typeof(PlayAudioSignal), typeof(SetUIInteractableStateSignal)]),
        ("the card that is picked clicks by itself", [typeof(ItemChooseSoundSignal)]),
        ("the chat asks for the channel's history by itself", [typeof(JoinChatChannelSignal)]),
        ("the helm answers the keys by itself", [typeof(ClickMoveButtonSignal)]),
        ("the lesson waits until the ability is at work", [typeof(LocalAbilityClicked)]),
        ("the room's timers and the port's screens end with it", [typeof(ForceRoomCloseSignal), typeof(MenuUnloadSignal)]),
        ("a ship among the rewards is announced as each is claimed", [typeof(ClaimAllRewardsSignal)]),
    ];

    /// <summary>The arguments that the game uses for each generic parameter, each with one class that does so.</summary>
    readonly Dictionary<Type, Dictionary<Type, Type>> _Arguments = [];

    [Fact]
    public void Each_signal_is_fired_and_heard()
    {
        // The tests' own assembly is left out, so a signal that only a test fires still counts as
        // not fired. Nested types, such as those made for lambdas, are noted under their outermost
        // class, which is the name a finding shows.
        foreach (var type in GameTypes.Assemblies.Except([GetType().Assembly]).SelectMany(assembly => assembly.GetTypes()))
            NoteUses(type, TypeUse.Outermost(type));

        var heard = PassedTo(nameof(SignalBus.Subscribe));
        var fired = PassedTo(nameof(SignalBus.FireSignal));
        var known = _OneEnded.SelectMany(group => group.Signals).ToHashSet();
        // In the last group, equal answers mean both ends or none, so such an entry is reported as
        // outdated.
        Findings.AssertNone([.. heard.Where(signal => !fired.ContainsKey(signal.Key) && !known.Contains(signal.Key))
            .Select(signal => $"{signal.Value.Name} listens for {signal.Key.FullName}, which nothing fires: fire it where it comes about, "
                + "or delete it with its listener.")
            .Concat(fired.Where(signal => !heard.ContainsKey(signal.Key) && !known.Contains(signal.Key))
                .Select(signal => $"{signal.Value.Name} fires {signal.Key.FullName}, which nothing listens for: let those listen who should "
                    + "act on it, or delete it."))
            .Concat(known.Where(signal => heard.ContainsKey(signal) == fired.ContainsKey(signal))
                .Select(signal => $"{signal.FullName} has not just one end any more: take it off the list in {nameof(SignalUseTests)}."))
            .Order(StringComparer.Ordinal)]);
    }

    void NoteUses(Type type, Type user)
    {
        // The mark is looked for on the outermost class, so it covers the code of its nested types
        // as well.
        if (user.IsDefined(typeof(UnusedByGameAttribute)))
            return;
        // A class can pass a signal to a generic base without any instruction that names it.
        Note(type.BaseType, user);
        foreach (var member in MethodCode.In(type).Select(instruction => instruction.Operand).OfType<MemberInfo>())
        {
            // For a call or field the declaring type counts, since a generic class can carry the
            // signal while its method is not generic itself.
            Note(member as Type ?? member.DeclaringType, user);
            // The definition supplies the parameters and the call the arguments, paired by
            // position.
            if (member is MethodInfo { IsGenericMethod: true } method)
                Note(method.GetGenericMethodDefinition().GetGenericArguments(), method.GetGenericArguments(), user);
        }
    }

    void Note(Type? type, Type user)
    {
        if (type is { IsGenericType: true })
            Note(type.GetGenericTypeDefinition().GetGenericArguments(), type.GetGenericArguments(), user);
    }

    void Note(Type[] parameters, Type[] arguments, Type user)
    {
        foreach (var (parameter, argument) in parameters.Zip(arguments))
        {
            if (!_Arguments.TryGetValue(parameter, out var known))
            {
                known = [];
                _Arguments[parameter] = known;
            }

            // The first user stays, as one class is enough for the message.
            known.TryAdd(argument, user);
            // Arguments can be generic too: for A<B<C>>, B<C> is noted for A's parameter and then
            // C for B's. A type that is not generic ends the descent.
            Note(argument, user);
        }
    }

    /// <summary>The signals that reach this function of the bus, also through helpers such as "Listen", each with a class that uses it.</summary>
    Dictionary<Type, Type> PassedTo(string function)
    {
        Dictionary<Type, Type> passed = [];
        // GetMethod looks up by name alone, so the bus must have exactly one public function of
        // that name.
        Queue<Type> open = new(typeof(SignalBus).GetMethod(function)!.GetGenericArguments());
        while (open.TryDequeue(out var parameter))
        {
            foreach (var (argument, user) in _Arguments.GetValueOrDefault(parameter, []))
            {
                // If Listen<T> calls Subscribe<T> and a class calls Listen<X>, the first round
                // finds T and queues it, and the second finds X with that class as its user.
                // TryAdd lets each parameter in once, so helpers that call each other cannot loop
                // for ever.
                if (passed.TryAdd(argument, user) && argument.IsGenericParameter)
                    open.Enqueue(argument);
            }
        }

        // The helpers' parameters were just steps on the way and are dropped.
        return passed.Where(signal => !signal.Key.IsGenericParameter).ToDictionary();
    }
}
