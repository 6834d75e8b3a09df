namespace Ferrow;

/// <summary>
/// What every answer of the device side holds. In this and all records beside it, the names of the fields are the keys
/// of the device side's JSON, letter for letter.
/// </summary>
public class CallbackResult
{
    /// <summary>0 for success.</summary>
    public int code;
    public string? message;
    public int extraErrorCode;
    public string? extraErrorMessage;
    public string? additionalInfo;

    public CallbackResult()
    {
    }

    public CallbackResult(int code, string? message, int extraErrorCode, string? extraErrorMessage, string? additionalInfo = "")
    {
        this.code = code;
        this.message = message;
        this.extraErrorCode = extraErrorCode;
        this.extraErrorMessage = extraErrorMessage;
        this.additionalInfo = additionalInfo;
    }

    public bool IsSuccess() => code == 0;

    public override string ToString() =>
        $"TamberError[ code = {code}, message = {message}, extraErrorCode = {extraErrorCode}, "
        + $"extraErrorMessage = {extraErrorMessage}, addtionalInfo = {additionalInfo}]";

    /// <summary>The frame of the text forms that derived records have of their own.</summary>
    protected string Describe(string ownFields) => $"{{code={code}, message='{message}'{ownFields}}}";
}
