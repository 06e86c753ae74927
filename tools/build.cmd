@echo off
rem Called by play and test with the project to build. Explains in one sentence why a build isn't possible.
set DOTNET_NOLOGO=1
set DOTNET_CLI_TELEMETRY_OPTOUT=1
set DOTNET_SKIP_WORKLOAD_INTEGRITY_CHECK=1
setlocal
cd /d "%~dp0.."
set said="%TEMP%\dornapel-build.txt"
dotnet --list-sdks 2>nul | findstr /b /c:"10." >nul
if errorlevel 1 goto sdk
dotnet build %1 -c Release --disable-build-servers --nologo -v quiet >%said%
if not errorlevel 1 exit /b 0
findstr NU1301 %said% >nul
if not errorlevel 1 goto offline
md bin\new 2>nul
if not exist bin\new goto folder
rd bin\new
type %said%
exit /b 1
:sdk
echo The build needs the .NET 10 SDK, which is not installed: https://dotnet.microsoft.com/download
exit /b 1
:offline
echo The build needs packages from nuget.org. Connect to the internet, and try again.
exit /b 1
:folder
echo Dornapel is built in its own folder, but you have no write access to it. Copy the project to a folder of your own.
exit /b 1
