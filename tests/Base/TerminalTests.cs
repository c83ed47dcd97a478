/*
 * Checks that logging never waits for standard error. The test swaps Console.Error for a writer
 * that hangs on its first line and throws on its second, floods the log, then releases the writer
 * and logs on until a line gets through again.
 */
using System.Collections.Concurrent;

namespace Vantor.Tests;

public sealed class TerminalTests
{
    [Fact]
    public void A_terminal_that_hangs_or_is_gone_blocks_nobody_and_goes_on_afterwards()
    {
        var real = Console.Error;
        using var terminal = new BadTerminal();
        Console.SetError(terminal);
        try
        {
            for (int i = 0; i < 10_000; i++)
                Log.Warning($"Line {i}");
            // Set only after the flood: had a warning waited for the writer, the test would not
            // get here.
            terminal.GoesOn.Set();
            while (!terminal.HasCaughtUp.IsSet)
            {
                // A single line could be among the dropped ones, so it is sent again until one
                // arrives.
                Log.Warning("last");
                terminal.HasCaughtUp.Wait(10, TestContext.Current.CancellationToken);
            }
        }
        finally
        {
            Console.SetError(real);
        }

        Assert.Contains(terminal.Lines, line => line.Contains("lines are missing"));
    }

    /// <summary>Blocks on its first line, and fails on the next.</summary>
    sealed class BadTerminal : StringWriter
    {
        public ManualResetEventSlim GoesOn { get; } = new();
        public ManualResetEventSlim HasCaughtUp { get; } = new();
        public ConcurrentQueue<string> Lines { get; } = [];

        public override void WriteLine(string? value)
        {
            GoesOn.Wait();
            Lines.Enqueue(value!);
            if (Lines.Count == 2)
                throw new IOException("gone");
            if (value!.EndsWith("last"))
                HasCaughtUp.Set();
        }
    }
}
