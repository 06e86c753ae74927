@echo off
rem Builds the game if anything changed and starts it. play --help lists what else it can do.
setlocal
set project=src\Desktop
set words=%*
rem The server and the measurements are separate programs, which don't take the word that chooses them.
if "%~1"=="serve" set project=src\Server& set words=%words:*serve=%
if "%~1"=="measure" set project=tests\Benchmarks& set words=%words:*measure=%& cd /d "%~dp0"
call "%~dp0tools\build.cmd" %project%
if errorlevel 1 exit /b 1
rem The program can't set this itself. Under Wine, the runtime would otherwise crash at the start.
if not "%project%"=="src\Server" set DOTNET_EnableWriteXorExecute=0
dotnet "%~dp0%project%\bin\Release\net10.0\Dornapel.%project:*\=%.dll" %words%
