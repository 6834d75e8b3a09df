namespace Engine;

/// <summary>
/// What has probably led to an error whose own text does not tell it. It travels with the error, which keeps its kind
/// and text, and is added to the line that logs it.
/// </summary>
public static class LikelyCause
{
    private const string Key = nameof(LikelyCause);

    /// <summary>Replaces an earlier one: who catches an error on its way knows more than who threw it.</summary>
    public static T WithCause<T>(this T error, string cause) where T : Exception
    {
        error.Data[Key] = cause;
        return error;
    }

    /// <summary>The error's whole description, with its cause, or else the guess, at the end of the first line.</summary>
    public static string Describe(this Exception error, string? guess = null)
    {
        string text = error.ToString();
        if ((error.Data[Key] as string ?? guess) is not { } cause)
            return text;
        int lineEnd = text.IndexOf('\n');
        return text.Insert(lineEnd < 0 ? text.Length : lineEnd, $" Likely cause: {cause}.");
    }
}
