/*
 * Tests the shared logic as a whole: how commands change the state, how a log is replayed, and
 * what must hold for the library's types. The state tests run commands through SharedLogicCommand,
 * which acts on the TestPlayer made for each test, or pass logs to ApplyCommands, and then look at
 * modules, serial numbers and the control hash. The other tests go through the library by
 * reflection, so new commands, modules and state types are checked without being added to a test
 * here.
 */
using System.Reflection;
using MessagePack;
using TamberLib.Progress.Players;
using TamberLib.Serialization;
using TamberLib.State.Commands;
using TamberLib.State.Formats;
using TamberLib.State.Modules;
using TamberLib.State.Numbers;
using VantorDI;

namespace TamberLib;

public sealed class SharedLogicTests : IDisposable
{
    /// <summary>
    /// DeclaredOnly keeps inherited members out, so a member is found once, at the type that
    /// declares it.
    /// </summary>
    const BindingFlags Declared =
        BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    readonly TestPlayer _Player = new();

    static Type[] Library => typeof(ISharedLogic).Assembly.GetTypes();

    public void Dispose() => _Player.Dispose();

    [Fact]
    public void What_a_command_did_is_still_there_after_a_restart()
    {
        SharedLogicCommand.TutorialModule.CompleteTutorial("b");
        SharedLogicCommand.TutorialModule.CompleteTutorial("a");
        SharedLogicCommand.TutorialModule.CompleteTutorial("C");
        int hash = _Player.Logic.GetStateControlHash();

        _Player.Restart();

        // The keys come back in ordinal order, capitals first, and not in the order of completion.
        // Sorting by language would put "C" last and could differ between machines.
        Assert.Equal(["C", "a", "b"], _Player.Get<TutorialModule>().State.Tutorials.Keys);
        Assert.Equal((3, hash), (_Player.Logic.CommandSerialNumber, _Player.Logic.GetStateControlHash()));
    }

    [Fact]
    public void The_control_hash_follows_the_state_but_not_its_owner_or_its_number()
    {
        int hash = _Player.Logic.GetStateControlHash();
        _Player.Logic.PlayerId = Guid.NewGuid();
        _Player.Logic.CommandSerialNumber = 9;
        _Player.Logic.SharedLogicVersion = 3;
        Assert.Equal(hash, _Player.Logic.GetStateControlHash());

        SharedLogicCommand.PlayerInfoModule.MarkPlayerIsTester();
        Assert.NotEqual(hash, _Player.Logic.GetStateControlHash());
        // Pins the algorithm to known results. Another hash function would pass the checks above
        // but disagree with hashes computed elsewhere.
        Assert.Equal((-1494218850, -34757373), (HashUtils.ComputeHash([]), HashUtils.ComputeHash("abc"u8)));
    }

    [Fact]
    public void A_log_is_applied_once_and_only_up_to_a_gap()
    {
        var logic = _Player.Logic;
        logic.ApplyCommands([CountBattle(1), CountBattle(2)]);
        // Command 2 arrives a second time and must be skipped, so the count is 3 after this batch.
        logic.ApplyCommands([CountBattle(2), CountBattle(3)]);

        var lost = Assert.Throws<SharedLogicException>(() => logic.ApplyCommands([CountBattle(5)]));
        // Command 4 is applied before 6 turns up where 5 was due. It stays applied, which is why
        // the count ends at 4 and not 3.
        var misplaced = Assert.Throws<SharedLogicException>(() => logic.ApplyCommands([CountBattle(4), CountBattle(6)]));

        Assert.Equal(SharedLogicException.SharedLogicExceptionType.LOST_COMMANDS, lost.ExceptionType);
        Assert.Equal("Wrong commands order. Commands in packet: 2 'for loop' index: 5 actual serial number: 6", misplaced.Message);
        Assert.Equal(4, _Player.Get<ZephPlayerInfoModule>().BattlesCount);
    }

    [Fact]
    public void Data_that_only_another_version_knows_is_kept()
    {
        var profile = DefaultStateFactory.MakeDefaultState(Guid.NewGuid());
        profile.ModulesDict["FishingModule"] = [0x90];
        _Player.Start(profile);
        // The code is computed from a name for which the library has no record.
        byte[] unknown = Serializer.Serialize(new CommandContainer { CommandId = CommandCode.CodeByName("FishingModule_Cast") });

        // An unknown command gives null instead of an exception, and its serial number still
        // counts, as the saved profile shows.
        Assert.Null(_Player.Logic.Process<object>(new Command { SerialNumber = 1, SerializedCommandData = unknown }));

        var saved = Serializer.Deserialize<UserProfile>(_Player.Logic.SerializedState);
        Assert.Equal((1, "FishingModule"), (saved.CommandSerialNumber, saved.ModulesDict.Keys.First()));
    }

    [Fact]
    public void Every_command_has_a_module_method_a_record_and_a_wrapper_that_agree()
    {
        // Splits the marked methods by kind: instance methods belong to modules, static ones to
        // the wrappers.
        var marked = Library
            .SelectMany(type => type.GetMethods(Declared))
            .Where(method => method.IsDefined(typeof(SharedCommandAttribute), inherit: false))
            .ToLookup(method => method.IsStatic, method => Signature($"{method.DeclaringType!.Name}_{method.Name}", method));
        (string Part, string[] Signatures)[] parts =
        [
            ("method of its module that is marked [SharedCommand]", [.. marked[false]]),
            ("record", [.. CommandTable.CommandCodeToType.Values.Select(type => Signature(type.Name, type.GetConstructors()[0]))]),
            ("wrapper in SharedLogicCommand that is marked [SharedCommand]", [.. marked[true]]),
        ];

        // Each signature found in any part must occur exactly once in each part. If one part
        // differs in a parameter, both spellings are reported: the common one is missing there,
        // and the odd one is missing from the other two.
        Findings.AssertNone([.. from signature in parts.SelectMany(part => part.Signatures).Distinct().Order()
                                from part in parts
                                let count = part.Signatures.Count(other => other == signature)
                                where count != 1
                                select $"{signature} has {(count == 0 ? "no" : count)} {part.Part}"]);
        // The keys must run from 1 in the order of the properties, so a record with three has 1,
        // 2, 3. A gap or a swap would change how logged commands are read.
        Assert.All(CommandTable.CommandCodeToType.Values, type => Assert.Equal(
            Enumerable.Range(1, type.GetProperties().Length),
            type.GetProperties().Select(property => property.GetCustomAttribute<KeyAttribute>()!.IntKey!.Value)));

        // A parameter prints as its type and name, so the parts must agree on both and on the
        // order.
        static string Signature(string name, MethodBase method) => $"{name}({string.Join(", ", method.GetParameters().AsEnumerable())})";
    }

    [Fact]
    public void The_names_of_all_commands_and_modules_stay_as_they_are()
    {
        // A renamed type is reported twice, once as new and once as gone.
        var names = CommandTable.CommandCodeToType.Values.Concat(_Player.Logic.SerializableModules).Select(type => type.Name);

        string[] table = File.ReadAllLines(Path.Combine(AppContext.BaseDirectory, "Names.txt"));

        Findings.AssertNone(
        [
            .. names.Except(table).Order(StringComparer.Ordinal).Select(name => $"{name} is new: add it to tests/SharedLogic/Names.txt"),
            .. table.Except(names).Select(name => $"{name} is gone, but players' profiles and logs know it by this name"),
        ]);
    }

    /// <summary>
    /// SortedDictionary compares strings by the current culture unless told otherwise, so the
    /// order, and with it the saved bytes, could differ between players. Private fields are
    /// included, which covers those behind automatic properties.
    /// </summary>
    [Fact]
    public void No_state_is_sorted_by_the_machine_s_language() => Assert.Empty(
        from type in Library
        from field in type.GetFields(Declared)
        where type.IsDefined(typeof(MessagePackObjectAttribute)) && field.FieldType.Name == typeof(SortedDictionary<,>).Name
        select $"{type.Name}.{field.Name} must be a SortedMap");

    /// <summary>
    /// The inner query visits the module's own class and its base classes, because each type lists
    /// just the fields it declares. A dependency may be null only if its field is declared
    /// nullable.
    /// </summary>
    [Fact]
    public void Every_module_gets_its_required_dependencies() => Assert.Empty(
        from module in _Player.Logic.ModulesByPriority()
        from field in Library.Where(type => type.IsInstanceOfType(module)).SelectMany(type => type.GetFields(Declared))
        where field.IsDefined(typeof(DependencyAttribute)) && field.GetValue(module) is null
        where new NullabilityInfoContext().Create(field).ReadState != NullabilityState.Nullable
        select $"{field.DeclaringType!.Name}.{field.Name}");

    /// <summary>
    /// Makes a log entry whose effect can be counted, so BattlesCount tells how many of them were
    /// applied.
    /// </summary>
    static Command CountBattle(int serialNumber) => new()
    {
        SerialNumber = serialNumber,
        SerializedCommandData = CommandTable.Encode(Serializer.Implementation, new ZephPlayerInfoModule_IncrementPlayersBattles()),
    };
}
