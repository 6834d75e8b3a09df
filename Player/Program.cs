using Engine;
using Player;
using Tulk;

const int wrongOptions = 2;
const int noWindow = 3;
const int notStarted = 4;

PlayerOptions options;
try
{
    options = PlayerOptions.Parse(args);
}
catch (OptionException error)
{
    Console.Error.WriteLine(error.Message + " --help lists the options.");
    return wrongOptions;
}
if (options.WantsHelp)
{
    Console.WriteLine(PlayerOptions.Help);
    return 0;
}
