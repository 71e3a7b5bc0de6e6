// Linked into every program of the sanitizer build, so that its leak check reports only our own memory. Weak,
// since layers and programs both carry it.

// The font library keeps a table until the process ends.
extern "C" __attribute__((weak)) const char* __lsan_default_suppressions() { return "leak:libfontconfig.so"; }

// Graphics drivers stay loaded: what they still hold would count as lost once they are gone.
extern "C" __attribute__((weak)) int dlclose(void*) { return 0; }
