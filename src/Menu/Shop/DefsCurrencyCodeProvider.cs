using Quill.Shop;

namespace Zeph.Shop;

/// <summary>Takes the signs of real currencies from the definitions.</summary>
[NotBuilt]
public sealed class DefsCurrencyCodeProvider : ICurrencyCodesProvider;
