#pragma once

struct JNIEnv_;

// Starts the Java machine inside the test, with the application's classes; null when that fails.
JNIEnv_* startJava();
