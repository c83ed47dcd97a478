/*
 * Ties the HolidayEvents page to two fields: a list for walking the rows and a dictionary for
 * finding one.
 */
using TamberLib.HolidayEvents;
using TamberLib.Serialization;

namespace TamberLib.Defs;

// The events of the year.
public sealed partial class Definitions
{
    [GooglePageRef("HolidayEvents")] public readonly List<HolidayEventDef> HolidayEventDefs = [];
    [GooglePageRef("HolidayEvents")] public readonly Dictionary<string, HolidayEventDef> HolidayEventDefDict = [];
}
