namespace Quill.Shop;

/// <summary>Knows the sign of a real currency.</summary>
[NotBuilt]
public interface ICurrencyCodesProvider;
