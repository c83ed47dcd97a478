/*
 * Both states are empty, so they save nothing about used codes.
 */
namespace TamberLib.Trade.Promo;

[MessagePackObject]
public sealed class PromoModuleState;

[MessagePackObject]
public sealed class PromoItemsModuleState;
