namespace Engine;

/// <summary>A record that works with other fields than those that are stored, and keeps both in step.</summary>
public interface IStoredForm
{
    /// <summary>The stored fields are about to be copied.</summary>
    void BeforeStoring();

    /// <summary>The stored fields were read from content or copied. On any thread; objects that they name may be missing.</summary>
    void AfterLoading();
}
