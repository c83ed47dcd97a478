namespace Zeph.Signals;

/// <summary>Start-up has loaded the analytics services.</summary>
public readonly record struct AnalyticsAppInitializationSignal;

/// <summary>This is the first start after installation.</summary>
public readonly record struct AnalyticsAppInstallSignal;

/// <summary>The first context of this run has loaded.</summary>
public sealed record AnalyticsGameReadySignal;

/// <summary>A context is about to run a task; the name is its class, a blank and its first type argument.</summary>
public readonly record struct PrepareTaskSignal(string TaskName);

/// <summary>A task list has passed the mark with this id.</summary>
public readonly record struct DebugAnalyticsSignal(string Id);

/// <summary>A transition begins to load this scene.</summary>
public readonly record struct AnalyticsSceneLoadStarted(string SceneName);

/// <summary>The transition into this scene has finished.</summary>
public readonly record struct AnalyticsSceneLoadComplete(string SceneName);

/// <summary>The frame rate of the tutorial's scene has been measured, in whole frames a second.</summary>
public readonly record struct InitialFPSLevelSignal(int SourceInitialFPS)
{
    public enum InitialFPSLevelType { High, Medium, Low, Unplayable }

    public InitialFPSLevelType InitialFPS => SourceInitialFPS switch
    {
        <= 15 => InitialFPSLevelType.Unplayable,
        <= 25 => InitialFPSLevelType.Low,
        <= 40 => InitialFPSLevelType.Medium,
        _ => InitialFPSLevelType.High,
    };
}

/// <summary>Default settings have been made, with this graphics level for the device.</summary>
public readonly record struct InitialGraphicLevelSignal(int InitialGraphicsLevel);

/// <summary>The window that downloads required bundles has opened.</summary>
public readonly record struct AnalyticsBundleDownloadWindowOpenedSignal;

/// <summary>The window that downloads required bundles has closed.</summary>
public readonly record struct AnalyticsBundleDownloadWindowClosedSignal;

/// <summary>The account has risen to this level; follows <see cref="AnalyticsRefreshLevelSignal"/>.</summary>
public readonly record struct AnalyticsLevelUpSignal(int Level);

/// <summary>The account has risen a level.</summary>
public readonly record struct AnalyticsRefreshLevelSignal;
