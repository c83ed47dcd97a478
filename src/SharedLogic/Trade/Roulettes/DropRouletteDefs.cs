namespace TamberLib.Trade.Roulettes;

/// <summary>The two roulettes of a season.</summary>
public enum RouletteType { Normal, Premium }

/// <summary>One roulette of one season. Seasons are numbered from 1 and start over after the last.</summary>
public sealed class DropRouletteDef
{
    public string Id = "";

    /// <summary>In milliseconds, so at most 24 days.</summary>
    public int Duration;

    public RouletteType Type;
    public int SeasonId;
}

/// <summary>One prize of a roulette.</summary>
public sealed class DropRoulettePoolDef
{
    public string Id = "";
    public string DropRouletteId = "";
    public string ItemTypeId = "";
    public int Amount;

    /// <summary>How often it can be won in a season; negative for no limit.</summary>
    public int PickUpCount;

    /// <summary>The main prize.</summary>
    public bool Featured;

    /// <summary>The prize is certain to come within this many spins; 0 for a prize that is drawn by weight.</summary>
    public int TargetRoll;

    public int Weight;

    /// <summary>Winning it is announced to other players.</summary>
    public bool FeaturedMessage;
}
