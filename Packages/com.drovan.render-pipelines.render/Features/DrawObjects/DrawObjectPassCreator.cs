/*
 * Makes the bare DrawObjectPass, which the feature's handler sets up afterwards.
 */
namespace Drovan.Rendering;

public sealed class DrawObjectPassCreator : PlainPassCreator<DrawObjectPass>;
