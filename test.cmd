@echo off
rem Builds the game and runs every test. Arguments go to the test program: test -class "*BoardTests"
setlocal
set DOTNET_NOLOGO=1
set DOTNET_CLI_TELEMETRY_OPTOUT=1
dotnet run -c Release --disable-build-servers --project "%~dp0tests" -- -noLogo -noColor %*
if %errorlevel%==9009 echo Dornapel is built with the .NET 10 SDK, which is not on this machine: https://dotnet.microsoft.com/download
