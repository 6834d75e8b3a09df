namespace Engine.UI;

/// <summary>What a text field is for. All but the last set its validation, input type and keyboard together.</summary>
public enum FieldContentType
{
    Standard = 0,
    Autocorrected = 1,
    IntegerNumber = 2,
    DecimalNumber = 3,
    Alphanumeric = 4,
    Name = 5,
    EmailAddress = 6,
    Password = 7,
    Pin = 8,
    Custom = 9,
}

public enum FieldLineType
{
    SingleLine = 0,

    /// <summary>Enter submits; with Shift it begins a line.</summary>
    MultiLineSubmit = 1,

    /// <summary>Enter begins a line.</summary>
    MultiLineNewline = 2,
}

public enum FieldInputType
{
    Standard = 0,

    /// <summary>As the first: a desktop's keyboard corrects nothing.</summary>
    AutoCorrect = 1,
    Password = 2,
}

/// <summary>Which characters a text field takes.</summary>
public enum CharacterValidation
{
    None = 0,
    Integer = 1,
    Decimal = 2,

    /// <summary>Latin letters without accents, and digits.</summary>
    Alphanumeric = 3,

    /// <summary>Words of letters that begin with a capital.</summary>
    Name = 4,
    EmailAddress = 5,
}
