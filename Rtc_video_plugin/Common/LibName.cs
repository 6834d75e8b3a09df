/*
 * Keeps the library's name as a constant, which attributes can take.
 */
namespace kelprtc;

public static class LibName
{
    public const string libname = "KelpRTCCWrapper";
}
