package com.dravolt.common;

import java.io.FileDescriptor;
import java.io.FileOutputStream;
import java.io.PrintStream;
import java.nio.charset.StandardCharsets;

/** What stands for a phone here: settings in place of its sensors, the terminal in place of its screens. */
final class Desktop {
    private static final PrintStream terminal =
            new PrintStream(new FileOutputStream(FileDescriptor.out), true, StandardCharsets.UTF_8);

    private Desktop() {}

    /** A property of the Java machine (-DGAME_SESSION=7), or a variable of the environment. */
    static String setting(String name, String otherwise) {
        String value = System.getProperty(name, System.getenv(name));
        return value == null || value.isEmpty() ? otherwise : value;
    }

    static int number(String name) {
        try {
            return Integer.parseInt(setting(name, "0"));
        } catch (NumberFormatException e) {
            show(name + " is no number; the window is as large as it fits.");
            return 0;
        }
    }

    static void show(String line) {
        terminal.println(line);
    }
}
