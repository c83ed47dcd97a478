/*
 * Declares two MessagePack states without fields, so they store no values.
 */
using MessagePack;

namespace TamberLib.Promo;

[MessagePackObject]
public sealed class PromoModuleState;

[MessagePackObject]
public sealed class PromoItemsModuleState;
