/*
 * Splits failures into a name, a reason and a cleaned stack for crash reports. There are three
 * ways in: ExceptionReportFormat for logged exceptions, ErrorReportFormat for messages that may
 * hold an unhandled exception with its frames in the same text, and SystemExceptionFormat for a
 * real exception object. Each sends its frames through StacktraceFormat, so all stacks have one
 * form. The methods keep no state, and a message that fits no pattern is reported whole under a
 * fallback name.
 */
using System.Diagnostics;
using System.Text;
using System.Text.RegularExpressions;

namespace Ferrow;

// Turns log messages and unhandled failures into the name, reason and stack of a crash report.
public static partial class SdkUtil
{
    /// <summary>
    /// Ordinal comparison keeps the searches independent of the culture of the player's device.
    /// </summary>
    private const StringComparison Exact = StringComparison.Ordinal;
    private const StringComparison AnyCase = StringComparison.OrdinalIgnoreCase;

    public static void ExceptionReportFormat(string condition, string? stackTrace, out string name, out string reason, out string stack)
    {
        (name, reason) = ("Unity0", condition);
        // "IOException: disk full" gives the name IOException and the reason "disk full". Without
        // a match, Unity0 and the whole message stay.
        if (condition.Contains("Exception", Exact) && LoggedFailure().Match(condition) is { Success: true } match)
            (name, reason) = (match.Groups["errorType"].Value.Trim(), match.Groups["errorMessage"].Value.Trim());
        stack = StacktraceFormat(stackTrace);
    }

    public static void ErrorReportFormat(string condition, string? stackTrace, out string name, out string reason, out string stack)
    {
        (name, reason) = ("", condition);
        if (condition.StartsWith("Unhandled Exception:", Exact) && UnhandledFailure().Match(condition) is { Success: true } match)
        {
            string type = match.Groups["exceptionName"].Value.Trim();
            string detail = match.Groups["exceptionDetail"].Value.Trim();
            // Drops the namespace: System.IO.IOException becomes IOException. Without a dot the
            // type stays as it is.
            name = type.LastIndexOf('.') is > 0 and int dot ? type[(dot + 1)..] : type;
            reason = detail;
            // The frames follow the message on the same line. "disk full at A.B () at C.D ()" is
            // cut at index 9: the reason is "disk full", and A.B () and C.D () go to the stack on
            // lines of their own.
            if (detail.IndexOf(" at ", Exact) is > 0 and int frames)
            {
                reason = detail[..frames];
                stackTrace += "\n" + detail[(frames + 3)..]
                    .Replace(" at ", "\n").Replace("in <filename unknown>:0", "").Replace("[0x00000]", "").Trim();
            }

            const string traceback = "stack traceback:";
            // Lua frames follow their own marker. The cut is made in detail, not in the reason
            // shortened above, so this reason replaces the earlier one.
            if (name == "LuaScriptException" && detail.Contains(".lua", Exact) && detail.IndexOf(traceback, Exact) is > 0 and int start)
            {
                reason = detail[..start];
                stackTrace += "\n" + detail[(start + traceback.Length)..].Replace(" [", " \n[").Trim();
            }
        }
        // Reached with an empty name when the message did not match.
        if (name.Length == 0)
            name = "Unity4";
        stack = StacktraceFormat(stackTrace);
    }

    /// <summary>All three stay null when the arguments carry no exception.</summary>
    public static void SystemExceptionFormat(UnhandledExceptionEventArgs? args, out string? name, out string? reason, out string? stack)
    {
        name = reason = stack = null;
        // The runtime hands over a plain object, which need not be an Exception.
        if (args?.ExceptionObject is not Exception failure)
            return;

        var frames = new StringBuilder();
        foreach (StackFrame frame in new StackTrace(failure, fNeedFileInfo: true).GetFrames())
        {
            if (frame.GetMethod() is not { } method)
                continue;
            IEnumerable<string> parameters = method.GetParameters().Select(static p => $"{p.ParameterType.Name} {p.Name}");
            frames.Append($"{method.DeclaringType?.Name}.{method.Name} ({string.Join(", ", parameters)}) ");
            if (frame.GetFileName() is { Length: > 0 } file && !file.Equals("unknown", AnyCase))
                frames.Append($"(at {FromContentFolder(file.Replace('\\', '/'))}:{frame.GetFileLineNumber()})");
            frames.Append('\n');
        }
        (name, reason, stack) = (failure.GetType().Name, failure.Message, StacktraceFormat(frames.ToString()));
    }

    /// <summary>One frame a line, without constructors, collections and the folders of the machine that built the game.</summary>
    public static string StacktraceFormat(string? stackTrace)
    {
        // Only a null or empty input gives "Empty"; if every line is filtered out, the result is
        // an empty string.
        if (string.IsNullOrEmpty(stackTrace))
            return "Empty";
        var cleaned = new StringBuilder();
        foreach (string line in stackTrace.Split('\n', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries))
        {
            if (line.StartsWith("System.Collections.Generic.", Exact) || line.StartsWith("ShimEnumerator", Exact)
                || line.Contains("..ctor", Exact))
                continue;
            int place = line.IndexOf("(at", AnyCase);
            int folder = line.IndexOf("/assets/", AnyCase);
            // Dots replace colons only before the place, so "Player:Jump () (at
            // C:/game/Assets/A.cs:5)" becomes "Player.Jump () (at /Assets/A.cs:5)" and keeps its
            // line number.
            if (place > 0 && folder > 0)
                cleaned.Append(line[..place].Replace(':', '.')).Append("(at ").Append(line.AsSpan(folder));
            else
                cleaned.Append(line.Replace(':', '.'));
            cleaned.Append('\n');
        }
        return cleaned.ToString();
    }

    private static string FromContentFolder(string file)
    {
        int folder = file.IndexOf("/assets/", AnyCase);
        if (folder < 0)
            folder = file.IndexOf("assets/", AnyCase);
        // At index 0 the path already starts at the folder, so it is returned unchanged.
        return folder > 0 ? file[folder..] : file;
    }

    /// <summary>
    /// Singleline lets the dot match line breaks, so a message of several lines is kept whole.
    /// </summary>
    [GeneratedRegex(@"^(?<errorType>\S+):\s*(?<errorMessage>.*)", RegexOptions.Singleline)]
    private static partial Regex LoggedFailure();

    [GeneratedRegex(@"^Unhandled\s+Exception:\s*(?<exceptionName>\S+):\s*(?<exceptionDetail>.*)", RegexOptions.Singleline)]
    private static partial Regex UnhandledFailure();
}
