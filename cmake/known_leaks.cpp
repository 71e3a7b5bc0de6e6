// Linked into every program of the sanitizer build, so that its leak check reports only our own memory. Weak,
// since layers and programs both carry it.

// The font library keeps a table until the process ends, and graphics drivers are gone by then, with names
// and all.
extern "C" __attribute__((weak)) const char* __lsan_default_suppressions() {
    return "leak:libfontconfig.so\nleak:<unknown module>";
}
