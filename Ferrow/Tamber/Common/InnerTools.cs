using System.Collections.Frozen;
using System.Reflection;
using System.Runtime.CompilerServices;
using Engine.Json;
using Ferrow;

namespace Tamber;

/// <summary>What all services share: making results, and running the game's callbacks so that they cannot harm the bridge.</summary>
public static class InnerTools
{
    private const BindingFlags AllFields = BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.Static;

    private static FrozenDictionary<int, string>? _errorNames;

    public static Result ConvertToResult(CallbackResult ret) =>
        new(ret.code, ret.message, ret.extraErrorCode, ret.extraErrorMessage, ret.additionalInfo);

    /// <summary>Null, with a warning, when the JSON has no code that is a number.</summary>
    public static Result? ConvertJsonToResult(JsonValue? json)
    {
        if (json?["code"] is null)
        {
            GLog.LogWarning("JsonData don't contain \"code\" or \"message\"");
            return null;
        }
        try
        {
            return Result.ResultFromJson(json);
        }
        catch (Exception error) when (error is FormatException or OverflowException)
        {
            GLog.LogWarning("code of JsonData isn't Integer, error: " + error.Message);
            return null;
        }
    }

    /// <summary>The code's name in <see cref="ErrorCode"/>, or null.</summary>
    public static string? ConvertErrorCode(int code)
    {
        _errorNames ??= typeof(ErrorCode).GetFields().ToFrozenDictionary(static f => (int)f.GetRawConstantValue()!, static f => f.Name);
        return _errorNames.GetValueOrDefault(code);
    }

    /// <summary>A failure is logged, with an analysis of what the action had captured.</summary>
    public static void SafeInvoke(Action? action, bool forceAnalyze = false)
    {
        if (action is not null && (!TryInvoke(action) || forceAnalyze))
            TryInvoke(() => AnalyzeDelegate(action));
    }

    /// <summary>A failure is logged, and gives false.</summary>
    public static bool TryInvoke(Action action)
    {
        try
        {
            action();
            return true;
        }
        catch (Exception error)
        {
            GLog.LogException(error);
            return false;
        }
    }

    public static void AnalyzeDelegate(Action action)
    {
        if (Analyze(action.Target))
            GLog.LogError("A null delegate exists in this callback.");
    }

    /// <summary>
    /// Whether the object, or a plain object that it refers to, holds a null delegate. Logs the fields on the way with
    /// the types of their values, never the values: callbacks capture tokens and passwords.
    /// </summary>
    public static bool Analyze(object? obj) => GLog.Level != LogLevel.None && Analyze(obj, new(ReferenceEqualityComparer.Instance));

    public static void SdkMonitorEvent(string eventName, JsonValue? category) =>
        SdkUtil.SdkMonitorEvent(eventName, category, isFromUnity3: true);

    public static Type? GetTamberType(string fullName) => InvokeClassStaticMethodResult.getAssemblyOfClass(fullName)?.GetType(fullName);

    private static bool Analyze(object? obj, HashSet<object> seen)
    {
        if (obj is null)
        {
            GLog.LogInfo("The object is null.");
            return false;
        }
        if (!seen.Add(obj) || !RuntimeHelpers.TryEnsureSufficientExecutionStack())
            return false;

        bool found = false;
        foreach (FieldInfo field in obj.GetType().GetFields(AllFields))
        {
            const string line = "Name: {0} \n Value: {3} \n Type: {1} \n BaseType: {2}";
            object? value = field.GetValue(obj);
            Type? baseType = field.FieldType.BaseType;
            if (value is null)
                GLog.LogWarningFormat(line, field.Name, field.FieldType, baseType, "(null)");
            else
                GLog.LogInfoFormat(line, field.Name, field.FieldType, baseType, $"({value.GetType().Name})");

            if (baseType == typeof(MulticastDelegate) || baseType == typeof(Delegate))
            {
                found |= value is null;
            }
            else if (baseType == typeof(CallbackResult) || (baseType == typeof(object) && field.FieldType != typeof(string)))
            {
                GLog.LogInfo($"The above is {(baseType == typeof(object) ? "an object" : "a CallbackResult")}. \n Check for more details.");
                found |= Analyze(value, seen);
            }
        }
        return found;
    }
}
