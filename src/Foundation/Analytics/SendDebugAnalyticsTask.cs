using Quill.Tasks;
using Zeph.Signals;

namespace Quill.Analytics;

/// <summary>Marks a step of a list for the analytics.</summary>
public class SendDebugAnalyticsTask(string id) : FireSignal<DebugAnalyticsSignal>(new DebugAnalyticsSignal(id));
