/*
 * Runs Action and Func delegates behind a catch, so that a failing callback does not cut short the
 * code that calls it. The two forms without arguments hold the only try blocks, one for actions
 * and one for functions. The forms with arguments wrap the delegate and its arguments in a lambda
 * and hand that to whichever of the two fits, so catching is changed in one place for each kind.
 * Both catch blocks report through _HandleException. The class keeps no state, and no call has to
 * come before another.
 */
using Engine;

namespace Tulk;

/// <summary>
/// Calls that must not fail their caller: an error is logged, and a function gives its default. Nothing happens for
/// a missing action or function.
/// </summary>
public static class DelegateExtensions
{
    /// <summary>
    /// An extension method is a static call, so a null delegate may stand before the dot. The
    /// delegate is read once, as it is passed: an event field that becomes null afterwards does not
    /// change this call.
    /// </summary>
    public static void SafeInvoke(this Action? action)
    {
        // The block covers what comes out of Invoke. An exception inside an async lambda that was
        // passed as an Action does not come out there, so it does not reach the catch.
        try
        {
            // A delegate with several targets runs them in order, and the first that throws ends
            // the call. Of three targets with a failing second, the first has run, the third does
            // not run, and one error is logged.
            action?.Invoke();
        }
        catch (Exception error)
        {
            // Nothing is thrown again and nothing is returned, so the caller goes on as after a
            // success; the log is the only sign of the failure.
            _HandleException(error);
        }
    }

    /// <summary>
    /// TResult has no constraint, so the question mark does not make a value type nullable: a
    /// Func&lt;int&gt; gives a plain int. A 0 may then be the function's own answer, or mean that
    /// the function is missing or has thrown.
    /// </summary>
    public static TResult? SafeInvoke<TResult>(this Func<TResult>? function)
    {
        // A function that returns a Task is finished for this block once it has handed the task
        // over. A failure stored in the task is not caught here; it shows where the task is
        // awaited.
        try
        {
            // The null test keeps a missing function out of the catch, and so out of the log. With
            // several targets the result is that of the last one.
            return function is null ? default : function();
        }
        catch (Exception error)
        {
            _HandleException(error);
            // For a reference type this is null, so a caller has to expect null even from a
            // function that never returns it.
            return default;
        }
    }

    /// <summary>
    /// Serves functions too, though the text speaks of an action. It receives the exception alone,
    /// so a caller that wants the callback named in the log has to do that itself.
    /// </summary>
    private static void _HandleException(Exception error) => Log.Error($"invoke action failed! {error.Describe()}");

    // The forms with 1 to 16 arguments.

    public static void SafeInvoke<T1>(this Action<T1>? action, T1 a1) =>
        SafeInvoke(action is null ? (Action?)null : () => action(a1));

    /// <summary>
    /// The null test must come before the lambda is made. A lambda around a null action is not null
    /// itself: it would be invoked, and its NullReferenceException would be logged. The cast gives
    /// the conditional the type Action and so leads to the form without arguments.
    /// </summary>
    public static void SafeInvoke<T1, T2>(this Action<T1, T2>? action, T1 a1, T2 a2) =>
        SafeInvoke(action is null ? (Action?)null : () => action(a1, a2));

    /// <summary>
    /// The caller computes the arguments before this method starts, so an exception from computing
    /// one is not caught; the call inside the lambda is.
    /// </summary>
    public static void SafeInvoke<T1, T2, T3>(this Action<T1, T2, T3>? action, T1 a1, T2 a2, T3 a3) =>
        SafeInvoke(action is null ? (Action?)null : () => action(a1, a2, a3));

    public static void SafeInvoke<T1, T2, T3, T4>(this Action<T1, T2, T3, T4>? action, T1 a1, T2 a2, T3 a3, T4 a4) =>
        SafeInvoke(action is null ? (Action?)null : () => action(a1, a2, a3, a4));

    public static void SafeInvoke<T1, T2, T3, T4, T5>(this Action<T1, T2, T3, T4, T5>? action, T1 a1, T2 a2, T3 a3, T4 a4, T5 a5) =>
        SafeInvoke(action is null ? (Action?)null : () => action(a1, a2, a3, a4, a5));

    /// <summary>
    /// The lambda captures the action and its arguments, so a call allocates a closure and a new
    /// delegate. That counts in code that runs very often.
    /// </summary>
    public static void SafeInvoke<T1, T2, T3, T4, T5, T6>(this Action<T1, T2, T3, T4, T5, T6>? action, T1 a1, T2 a2, T3 a3, T4 a4, T5 a5, T6 a6) =>
        SafeInvoke(action is null ? (Action?)null : () => action(a1, a2, a3, a4, a5, a6));

    public static void SafeInvoke<T1, T2, T3, T4, T5, T6, T7>(this Action<T1, T2, T3, T4, T5, T6, T7>? action, T1 a1, T2 a2, T3 a3, T4 a4, T5 a5, T6 a6, T7 a7) =>
        SafeInvoke(action is null ? (Action?)null : () => action(a1, a2, a3, a4, a5, a6, a7));

    public static void SafeInvoke<T1, T2, T3, T4, T5, T6, T7, T8>(this Action<T1, T2, T3, T4, T5, T6, T7, T8>? action, T1 a1, T2 a2, T3 a3, T4 a4, T5 a5, T6 a6, T7 a7, T8 a8) =>
        SafeInvoke(action is null ? (Action?)null : () => action(a1, a2, a3, a4, a5, a6, a7, a8));

    public static void SafeInvoke<T1, T2, T3, T4, T5, T6, T7, T8, T9>(this Action<T1, T2, T3, T4, T5, T6, T7, T8, T9>? action, T1 a1, T2 a2, T3 a3, T4 a4, T5 a5, T6 a6, T7 a7, T8 a8, T9 a9) =>
        SafeInvoke(action is null ? (Action?)null : () => action(a1, a2, a3, a4, a5, a6, a7, a8, a9));

    /// <summary>
    /// Each argument has a type parameter of its own, so the compiler rejects a lambda that swaps
    /// two arguments or leaves one out.
    /// </summary>
    public static void SafeInvoke<T1, T2, T3, T4, T5, T6, T7, T8, T9, T10>(this Action<T1, T2, T3, T4, T5, T6, T7, T8, T9, T10>? action, T1 a1, T2 a2, T3 a3, T4 a4, T5 a5, T6 a6, T7 a7, T8 a8, T9 a9, T10 a10) =>
        SafeInvoke(action is null ? (Action?)null : () => action(a1, a2, a3, a4, a5, a6, a7, a8, a9, a10));

    public static void SafeInvoke<T1, T2, T3, T4, T5, T6, T7, T8, T9, T10, T11>(this Action<T1, T2, T3, T4, T5, T6, T7, T8, T9, T10, T11>? action, T1 a1, T2 a2, T3 a3, T4 a4, T5 a5, T6 a6, T7 a7, T8 a8, T9 a9, T10 a10, T11 a11) =>
        SafeInvoke(action is null ? (Action?)null : () => action(a1, a2, a3, a4, a5, a6, a7, a8, a9, a10, a11));

    public static void SafeInvoke<T1, T2, T3, T4, T5, T6, T7, T8, T9, T10, T11, T12>(this Action<T1, T2, T3, T4, T5, T6, T7, T8, T9, T10, T11, T12>? action, T1 a1, T2 a2, T3 a3, T4 a4, T5 a5, T6 a6, T7 a7, T8 a8, T9 a9, T10 a10, T11 a11, T12 a12) =>
        SafeInvoke(action is null ? (Action?)null : () => action(a1, a2, a3, a4, a5, a6, a7, a8, a9, a10, a11, a12));

    public static void SafeInvoke<T1, T2, T3, T4, T5, T6, T7, T8, T9, T10, T11, T12, T13>(this Action<T1, T2, T3, T4, T5, T6, T7, T8, T9, T10, T11, T12, T13>? action, T1 a1, T2 a2, T3 a3, T4 a4, T5 a5, T6 a6, T7 a7, T8 a8, T9 a9, T10 a10, T11 a11, T12 a12, T13 a13) =>
        SafeInvoke(action is null ? (Action?)null : () => action(a1, a2, a3, a4, a5, a6, a7, a8, a9, a10, a11, a12, a13));

    public static void SafeInvoke<T1, T2, T3, T4, T5, T6, T7, T8, T9, T10, T11, T12, T13, T14>(this Action<T1, T2, T3, T4, T5, T6, T7, T8, T9, T10, T11, T12, T13, T14>? action, T1 a1, T2 a2, T3 a3, T4 a4, T5 a5, T6 a6, T7 a7, T8 a8, T9 a9, T10 a10, T11 a11, T12 a12, T13 a13, T14 a14) =>
        SafeInvoke(action is null ? (Action?)null : () => action(a1, a2, a3, a4, a5, a6, a7, a8, a9, a10, a11, a12, a13, a14));

    public static void SafeInvoke<T1, T2, T3, T4, T5, T6, T7, T8, T9, T10, T11, T12, T13, T14, T15>(this Action<T1, T2, T3, T4, T5, T6, T7, T8, T9, T10, T11, T12, T13, T14, T15>? action, T1 a1, T2 a2, T3 a3, T4 a4, T5 a5, T6 a6, T7 a7, T8 a8, T9 a9, T10 a10, T11 a11, T12 a12, T13 a13, T14 a14, T15 a15) =>
        SafeInvoke(action is null ? (Action?)null : () => action(a1, a2, a3, a4, a5, a6, a7, a8, a9, a10, a11, a12, a13, a14, a15));

    /// <summary>
    /// Action ends at sixteen arguments in .NET, and so does this row.
    /// </summary>
    public static void SafeInvoke<T1, T2, T3, T4, T5, T6, T7, T8, T9, T10, T11, T12, T13, T14, T15, T16>(this Action<T1, T2, T3, T4, T5, T6, T7, T8, T9, T10, T11, T12, T13, T14, T15, T16>? action, T1 a1, T2 a2, T3 a3, T4 a4, T5 a5, T6 a6, T7 a7, T8 a8, T9 a9, T10 a10, T11 a11, T12 a12, T13 a13, T14 a14, T15 a15, T16 a16) =>
        SafeInvoke(action is null ? (Action?)null : () => action(a1, a2, a3, a4, a5, a6, a7, a8, a9, a10, a11, a12, a13, a14, a15, a16));

    /// <summary>
    /// The last type parameter is the result. For a Func&lt;int, string&gt; called with 5, T1 is
    /// int and TResult is string; the lambda becomes a Func&lt;string&gt;, and if the function
    /// throws, the answer is null.
    /// </summary>
    public static TResult? SafeInvoke<T1, TResult>(this Func<T1, TResult>? function, T1 a1) =>
        SafeInvoke(function is null ? (Func<TResult>?)null : () => function(a1));

    public static TResult? SafeInvoke<T1, T2, TResult>(this Func<T1, T2, TResult>? function, T1 a1, T2 a2) =>
        SafeInvoke(function is null ? (Func<TResult>?)null : () => function(a1, a2));

    public static TResult? SafeInvoke<T1, T2, T3, TResult>(this Func<T1, T2, T3, TResult>? function, T1 a1, T2 a2, T3 a3) =>
        SafeInvoke(function is null ? (Func<TResult>?)null : () => function(a1, a2, a3));

    public static TResult? SafeInvoke<T1, T2, T3, T4, TResult>(this Func<T1, T2, T3, T4, TResult>? function, T1 a1, T2 a2, T3 a3, T4 a4) =>
        SafeInvoke(function is null ? (Func<TResult>?)null : () => function(a1, a2, a3, a4));

    public static TResult? SafeInvoke<T1, T2, T3, T4, T5, TResult>(this Func<T1, T2, T3, T4, T5, TResult>? function, T1 a1, T2 a2, T3 a3, T4 a4, T5 a5) =>
        SafeInvoke(function is null ? (Func<TResult>?)null : () => function(a1, a2, a3, a4, a5));

    public static TResult? SafeInvoke<T1, T2, T3, T4, T5, T6, TResult>(this Func<T1, T2, T3, T4, T5, T6, TResult>? function, T1 a1, T2 a2, T3 a3, T4 a4, T5 a5, T6 a6) =>
        SafeInvoke(function is null ? (Func<TResult>?)null : () => function(a1, a2, a3, a4, a5, a6));

    public static TResult? SafeInvoke<T1, T2, T3, T4, T5, T6, T7, TResult>(this Func<T1, T2, T3, T4, T5, T6, T7, TResult>? function, T1 a1, T2 a2, T3 a3, T4 a4, T5 a5, T6 a6, T7 a7) =>
        SafeInvoke(function is null ? (Func<TResult>?)null : () => function(a1, a2, a3, a4, a5, a6, a7));

    /// <summary>
    /// A null function is passed on as a null Func&lt;TResult&gt;, whose type selects the form that
    /// returns a value; that form then supplies the default.
    /// </summary>
    public static TResult? SafeInvoke<T1, T2, T3, T4, T5, T6, T7, T8, TResult>(this Func<T1, T2, T3, T4, T5, T6, T7, T8, TResult>? function, T1 a1, T2 a2, T3 a3, T4 a4, T5 a5, T6 a6, T7 a7, T8 a8) =>
        SafeInvoke(function is null ? (Func<TResult>?)null : () => function(a1, a2, a3, a4, a5, a6, a7, a8));

    public static TResult? SafeInvoke<T1, T2, T3, T4, T5, T6, T7, T8, T9, TResult>(this Func<T1, T2, T3, T4, T5, T6, T7, T8, T9, TResult>? function, T1 a1, T2 a2, T3 a3, T4 a4, T5 a5, T6 a6, T7 a7, T8 a8, T9 a9) =>
        SafeInvoke(function is null ? (Func<TResult>?)null : () => function(a1, a2, a3, a4, a5, a6, a7, a8, a9));

    public static TResult? SafeInvoke<T1, T2, T3, T4, T5, T6, T7, T8, T9, T10, TResult>(this Func<T1, T2, T3, T4, T5, T6, T7, T8, T9, T10, TResult>? function, T1 a1, T2 a2, T3 a3, T4 a4, T5 a5, T6 a6, T7 a7, T8 a8, T9 a9, T10 a10) =>
        SafeInvoke(function is null ? (Func<TResult>?)null : () => function(a1, a2, a3, a4, a5, a6, a7, a8, a9, a10));

    public static TResult? SafeInvoke<T1, T2, T3, T4, T5, T6, T7, T8, T9, T10, T11, TResult>(this Func<T1, T2, T3, T4, T5, T6, T7, T8, T9, T10, T11, TResult>? function, T1 a1, T2 a2, T3 a3, T4 a4, T5 a5, T6 a6, T7 a7, T8 a8, T9 a9, T10 a10, T11 a11) =>
        SafeInvoke(function is null ? (Func<TResult>?)null : () => function(a1, a2, a3, a4, a5, a6, a7, a8, a9, a10, a11));

    public static TResult? SafeInvoke<T1, T2, T3, T4, T5, T6, T7, T8, T9, T10, T11, T12, TResult>(this Func<T1, T2, T3, T4, T5, T6, T7, T8, T9, T10, T11, T12, TResult>? function, T1 a1, T2 a2, T3 a3, T4 a4, T5 a5, T6 a6, T7 a7, T8 a8, T9 a9, T10 a10, T11 a11, T12 a12) =>
        SafeInvoke(function is null ? (Func<TResult>?)null : () => function(a1, a2, a3, a4, a5, a6, a7, a8, a9, a10, a11, a12));

    public static TResult? SafeInvoke<T1, T2, T3, T4, T5, T6, T7, T8, T9, T10, T11, T12, T13, TResult>(this Func<T1, T2, T3, T4, T5, T6, T7, T8, T9, T10, T11, T12, T13, TResult>? function, T1 a1, T2 a2, T3 a3, T4 a4, T5 a5, T6 a6, T7 a7, T8 a8, T9 a9, T10 a10, T11 a11, T12 a12, T13 a13) =>
        SafeInvoke(function is null ? (Func<TResult>?)null : () => function(a1, a2, a3, a4, a5, a6, a7, a8, a9, a10, a11, a12, a13));

    public static TResult? SafeInvoke<T1, T2, T3, T4, T5, T6, T7, T8, T9, T10, T11, T12, T13, T14, TResult>(this Func<T1, T2, T3, T4, T5, T6, T7, T8, T9, T10, T11, T12, T13, T14, TResult>? function, T1 a1, T2 a2, T3 a3, T4 a4, T5 a5, T6 a6, T7 a7, T8 a8, T9 a9, T10 a10, T11 a11, T12 a12, T13 a13, T14 a14) =>
        SafeInvoke(function is null ? (Func<TResult>?)null : () => function(a1, a2, a3, a4, a5, a6, a7, a8, a9, a10, a11, a12, a13, a14));

    public static TResult? SafeInvoke<T1, T2, T3, T4, T5, T6, T7, T8, T9, T10, T11, T12, T13, T14, T15, TResult>(this Func<T1, T2, T3, T4, T5, T6, T7, T8, T9, T10, T11, T12, T13, T14, T15, TResult>? function, T1 a1, T2 a2, T3 a3, T4 a4, T5 a5, T6 a6, T7 a7, T8 a8, T9 a9, T10 a10, T11 a11, T12 a12, T13 a13, T14 a14, T15 a15) =>
        SafeInvoke(function is null ? (Func<TResult>?)null : () => function(a1, a2, a3, a4, a5, a6, a7, a8, a9, a10, a11, a12, a13, a14, a15));

    /// <summary>
    /// Sixteen arguments and the result make seventeen type parameters, the largest Func in .NET. A
    /// callback that needs more can be wrapped by its caller in a lambda for the form without
    /// arguments.
    /// </summary>
    public static TResult? SafeInvoke<T1, T2, T3, T4, T5, T6, T7, T8, T9, T10, T11, T12, T13, T14, T15, T16, TResult>(this Func<T1, T2, T3, T4, T5, T6, T7, T8, T9, T10, T11, T12, T13, T14, T15, T16, TResult>? function, T1 a1, T2 a2, T3 a3, T4 a4, T5 a5, T6 a6, T7 a7, T8 a8, T9 a9, T10 a10, T11 a11, T12 a12, T13 a13, T14 a14, T15 a15, T16 a16) =>
        SafeInvoke(function is null ? (Func<TResult>?)null : () => function(a1, a2, a3, a4, a5, a6, a7, a8, a9, a10, a11, a12, a13, a14, a15, a16));
}
