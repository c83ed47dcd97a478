/*
 * Reads behaviour trees from text, ticks them and compares what their nodes did. Work leaves write
 * "+name" on start and "-name" on stop into a Diary that lives on the blackboard, so one joined
 * string shows order, interruption and restart. Started expands the short notation of the rows,
 * puts Header above it, and reads and starts the tree. The fault tests go through the same helper,
 * which is why their line numbers depend on Header.
 */
using Vantor.Behaviour;

namespace Vantor.Tests.Behaviour;

public sealed class TreeTests
{
    const string Header = "variable Diary Diary\nvariable Alarm bool\nvariable Range float 5\n";

    /// <summary>
    /// A slash closes each tick. In the first row a ends in the tick it starts, so b starts in that
    /// tick too; b needs a second tick, after which c runs and the sequence is done, and the third
    /// tick begins again with a.
    /// </summary>
    [Theory]
    [InlineData("Sequence| Work Name=a| Work Name=b Ticks=2| Work Name=c", "+a -a +b / -b +c -c / +a -a +b /")]
    [InlineData("Selector| Work Name=a Fails| Work Name=b Ticks=3| Work Name=c", "+a -a +b / / -b /")]
    [InlineData("Selector| not Work Name=a| Succeeder|  Work Name=b Fails| Work Name=c", "+a -a +b -b / +a -a +b -b / +a -a +b -b /")]
    [InlineData("Sequence Dynamic| Work Name=a| Work Name=b Ticks=3", "+a -a +b / +a -a / +a -a -b /")]
    [InlineData("Parallel| Work Name=a| Work Name=b Ticks=3", "+a -a +b / / -b /")]
    [InlineData("Parallel| Work Name=a Ticks=9| Work Name=b Ticks=3 Fails", "+a +b / / -b -a /")]
    [InlineData("Parallel Race| Repeat|  Work Name=a| Work Name=b Ticks=2", "+a -a +b / +a -a -b / +a -a +b /")]
    [InlineData("Selector| Absent| Sequence|  Absent|  Work Name=a Ticks=3", "+a / / -a /")]
    public void Composites_start_and_stop_their_children_in_order(string lines, string diary)
    {
        var tree = Started(lines);
        for (int tick = 0; tick < 3; tick++)
        {
            tree.Tick();
            Notes(tree).Add("/");
        }

        Assert.Equal(diary, string.Join(' ', Notes(tree)));
    }

    [Fact]
    public void An_earlier_branch_of_a_dynamic_selector_interrupts_the_running_one_which_later_starts_again()
    {
        // The second tick runs flee to its end before sail is stopped, hence "+flee -flee -sail".
        // With the alarm off again, sail gets a new start.
        var tree = Started("Selector Dynamic| Sequence|  IsSet Flag=$Alarm|  Work Name=flee| Repeat|  Work Name=sail Ticks=9");
        foreach (bool alarm in new[] { false, true, false })
        {
            tree.Blackboard.Set("Alarm", alarm);
            tree.Tick();
        }

        // Stop ends sail, and the tick after it must add nothing to the diary.
        tree.Stop();
        tree.Tick();
        Assert.Equal("+sail +flee -flee -sail +sail -sail", string.Join(' ', Notes(tree)));
    }

    [Fact]
    public void An_action_that_is_ended_between_two_ticks_keeps_its_first_result()
    {
        var tree = Started("Selector| Work Name=a Ticks=9| Work Name=b");
        tree.Tick();
        var running = tree.Nodes.OfType<Work>().First();
        // The first call counts as a failure, so the selector goes on to b. Had the second call
        // won, b would never start.
        running.End(false);
        running.End(true);
        tree.Tick();

        Assert.Equal("+a -a +b -b", string.Join(' ', Notes(tree)));
    }

    [Fact]
    public void A_sub_tree_shares_the_blackboard_and_a_reset_gives_it_its_first_values_and_new_objects()
    {
        // Both texts declare Range, and the outer 5 wins: the curve maps it to 10, whereas the
        // inner 1 would give 2.
        var tree = TreeReader.Read("Outer", path => path == "Outer"
            ? Header + "SubTree Path=Inner"
            : "variable Range float 1\nMapNumber Input=$Range Output=$Range Curve=[[0,0],[10,20]] # doubles it");
        var diary = Notes(tree);
        tree.Start();
        tree.Tick();
        Assert.Equal(10, tree.Blackboard.Get<float>("Range"), tolerance: 0.001f);

        tree.Blackboard.Reset();
        Assert.Equal(5, tree.Blackboard.Get<float>("Range"));
        // A diary fetched before a reset is no longer the one the nodes write to.
        Assert.NotSame(diary, Notes(tree));
    }

    [Theory]
    [InlineData("Sequense", "line 4: unknown node 'Sequense'")]
    [InlineData("Sequence| Work Name=a Tiks=2", "line 5: Work has no setting 'Tiks', or it is given twice")]
    [InlineData("Work Name=a Ticks=soon", "line 4: Ticks needs a Int32, not 'soon'")]
    [InlineData("Work", "line 4: Work needs its setting Name")]
    [InlineData("IsSet Flag=true", "line 4: Flag takes only a variable")]
    [InlineData("IsSet Flag=$Range", "line 4: Flag needs a Boolean, but Range is a Single")]
    [InlineData("IsSet Flag=$Alert", "line 4: no variable Alert is declared above")]
    [InlineData("Sequence| Repeat| Chance", "line 5: Repeat needs a child")]
    [InlineData("Chance| Chance", "line 4: Chance takes no children")]
    [InlineData("Sequence|  Chance", "line 5: children are indented by 2 spaces")]
    [InlineData("Chance|Chance", "line 5: a tree has only one root")]
    [InlineData("variable Range int", "line 4: the variable Range is a Single already")]
    [InlineData("SubTree Path=Trees/Test", "line 4: Trees/Test would contain itself")]
    public void A_fault_is_named_with_its_file_and_line(string lines, string fault) =>
        Assert.Equal($"content/Trees/Test.txt: {fault}", Assert.Throws<ContentException>(() => Started(lines)).Message);

    /// <param name="lines">Separated by bars, and indented by one space per level.</param>
    static Tree Started(string lines)
    {
        // Doubles the leading spaces, since the reader wants two per level. "Sequence|  Chance"
        // thus becomes four spaces, which skips a level and is refused.
        var indented = lines.Split('|').Select(line => new string(' ', line.Length - line.TrimStart().Length) + line);
        var tree = TreeReader.Read("Trees/Test", _ => Header + string.Join('\n', indented));
        tree.Start();
        return tree;
    }

    static Diary Notes(Tree tree) => tree.Blackboard.Get<Diary>(nameof(Diary));

    public sealed class Diary : List<string>;

    /// <summary>
    /// Both composites pass over Optional to their next child, so in the last row a starts in the
    /// first tick despite an Absent on each level.
    /// </summary>
    public sealed class Absent : Node
    {
        protected override Status Execute() => Status.Optional;
    }

    /// <summary>Notes its start and its stop.</summary>
    public sealed class Work : ActionTask
    {
        /// <summary>
        /// Filled at every start, so a repeated task gets its full count. Ticks must be at least 1,
        /// because a count that starts at 0 steps past the comparison.
        /// </summary>
        int _TicksLeft;

        /// <summary>
        /// The rows never set it, and a bare Work is faulted for its Name alone.
        /// </summary>
        public required Variable<Diary> Diary { get; init; }
        public required string Name { get; init; }
        public int Ticks { get; init; } = 1;
        public bool Fails { get; init; }

        protected override void OnStart()
        {
            Diary.Value.Add($"+{Name}");
            _TicksLeft = Ticks;
        }

        protected override void OnUpdate()
        {
            if (--_TicksLeft == 0)
                End(!Fails);
        }

        /// <summary>
        /// Runs on interruption as well as on a normal end, so each "+" that is stopped gets its
        /// "-".
        /// </summary>
        protected override void OnStop() => Diary.Value.Add($"-{Name}");
    }
}
