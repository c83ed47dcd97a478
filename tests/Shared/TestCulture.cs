using System.Globalization;
using System.Runtime.CompilerServices;

namespace Vantor.Tests;

/// <summary>
/// Makes tests run in the culture that the game and the servers choose for themselves, whatever the language of the machine.
/// </summary>
static class TestCulture
{
    [ModuleInitializer]
    internal static void Choose() =>
        CultureInfo.DefaultThreadCurrentCulture = CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
}
