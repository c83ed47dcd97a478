namespace Zeph.Toolbox;

/// <summary>For designer values that must be a power of two.</summary>
public enum PowerOfTwo { _1 = 1, _2 = 2, _4 = 4, _8 = 8, _16 = 16, _32 = 32, _64 = 64, _128 = 128, _256 = 256 }

public static class PowerOfTwoExtensions
{
    public static int ToInt(this PowerOfTwo value) => (int)value;

    public static float ToFloat(this PowerOfTwo value) => (int)value;
}
