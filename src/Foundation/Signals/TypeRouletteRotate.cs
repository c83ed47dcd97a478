namespace Zeph.Signals;

/// <summary>Which roulette is spun: the standard or the classified one.</summary>
public enum TypeRouletteRotate { Normal, Premium }
