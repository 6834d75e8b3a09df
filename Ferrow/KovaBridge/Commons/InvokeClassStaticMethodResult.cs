using System.Reflection;

namespace Ferrow;

/// <summary>
/// Finds classes by full name among everything that is loaded, to see whether optional modules are part of the program,
/// and calls their methods. Each call's outcome is one record.
/// </summary>
public sealed class InvokeClassStaticMethodResult
{
    private static readonly List<Type> arrCacheType = [];

    public string? Namespace;
    public string Class = "";
    public string Method = "";
    public object? Return;

    /// <summary>The method returns nothing and ran without failure.</summary>
    public bool Void;
    public Exception? Exception;

    public static bool existClass(string className) => FindClass(className, "class exist:") is not null;

    public static Assembly? getAssemblyOfClass(string className) => FindClass(className, "class exist:")?.Assembly;

    /// <summary>
    /// Calls a public method or reads a public property. One record, or none when there is no such class or method. An
    /// instance method without an object is not called.
    /// </summary>
    public static InvokeClassStaticMethodResult[] InvokeMethod(
        string className, object? obj, string methodName, Type[]? argsType, bool throwExceptions, params object?[] parameters)
    {
        if (FindClass(className, "find class:") is not { } type)
        {
            LogUtils.E("not find class:" + className);
            return [];
        }
        MethodInfo? method = (argsType is null ? type.GetMethod(methodName) : type.GetMethod(methodName, argsType))
            ?? type.GetProperty(methodName)?.GetGetMethod();
        if (method is null)
        {
            LogUtils.E("invoke method failed:" + methodName);
            return [];
        }

        var result = new InvokeClassStaticMethodResult { Namespace = type.Namespace, Class = type.Name, Method = methodName };
        if (!method.IsStatic && obj is null)
            return [result];
        try
        {
            result.Return = method.Invoke(method.IsStatic ? null : obj, BindingFlags.DoNotWrapExceptions, null, parameters, null);
            result.Void = method.ReturnType == typeof(void);
        }
        catch (Exception error) when (!throwExceptions)
        {
            result.Exception = error;
        }
        return [result];
    }

    private static Type? FindClass(string className, string foundLine)
    {
        if (className.Length == 0)
            return null;
        lock (arrCacheType)
        {
            if (arrCacheType.Find(t => t.FullName == className) is { } known)
                return known;
            foreach (Assembly assembly in AppDomain.CurrentDomain.GetAssemblies())
            {
                if (assembly.GetType(className) is not { IsClass: true } type)
                    continue;
                arrCacheType.Add(type);
                LogUtils.D(foundLine, className);
                return type;
            }
        }
        return null;
    }
}
