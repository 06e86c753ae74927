@echo off
rem Builds the game if anything changed and starts it. play --help lists what else it can do.
setlocal
set DOTNET_NOLOGO=1
set DOTNET_CLI_TELEMETRY_OPTOUT=1
set project=src\Desktop
set words=%*
rem The server and the measurements are programs of their own, which don't need the word that names them.
if "%~1"=="serve" set project=src\Server& set words=%words:*serve=%
if "%~1"=="measure" set project=tests\Benchmarks& set words=%words:*measure=%& cd /d "%~dp0"
dotnet run -c Release --disable-build-servers --project "%~dp0%project%" -- %words%
if %errorlevel%==9009 echo Dornapel is built with the .NET 10 SDK, which is not on this machine: https://dotnet.microsoft.com/download
