package com.vorlan.trqm;

import java.awt.GraphicsEnvironment;
import java.awt.GridLayout;
import java.awt.event.FocusAdapter;
import java.awt.event.FocusEvent;
import java.awt.event.WindowAdapter;
import java.awt.event.WindowEvent;
import java.util.Map;
import java.util.function.BiConsumer;
import javax.swing.JComboBox;
import javax.swing.JDialog;
import javax.swing.JLabel;
import javax.swing.JOptionPane;
import javax.swing.JPanel;
import javax.swing.JPasswordField;
import javax.swing.SwingUtilities;

/** Asks the player for an account, in a window of its own. The game goes on meanwhile. */
final class AccountDialog {
    private static final String[] BUTTONS = {"登录", "取消"};

    // Null while no dialogue is open. Used on Swing's thread only, like all below.
    private static JDialog dialog;

    private AccountDialog() {}

    /**
     * Offers the known accounts with their passwords, the first one filled in, and takes any other. Calls back on
     * Swing's thread, unless the player cancels. Without a display nothing happens.
     */
    static void open(Map<String, String> passwords, BiConsumer<String, String> onTyped) {
        if (!GraphicsEnvironment.isHeadless()) {
            SwingUtilities.invokeLater(() -> show(passwords, onTyped));
        }
    }

    /** Takes the dialogue away, as if it were cancelled. */
    static void close() {
        if (!GraphicsEnvironment.isHeadless()) {
            SwingUtilities.invokeLater(() -> {
                if (dialog != null) {
                    dialog.dispose();
                }
            });
        }
    }

    private static void show(Map<String, String> passwords, BiConsumer<String, String> onTyped) {
        if (dialog != null) {
            dialog.toFront();
            return;
        }
        JComboBox<String> account = new JComboBox<>(passwords.keySet().toArray(new String[0]));
        account.setEditable(true);
        JPasswordField password = new JPasswordField(passwords.get(account.getItemAt(0)));
        account.addActionListener(event -> password.setText(passwords.getOrDefault(account.getSelectedItem(), "")));
        password.addFocusListener(new FocusAdapter() {
            @Override
            public void focusGained(FocusEvent event) {
                password.selectAll();
            }
        });

        JPanel fields = new JPanel(new GridLayout(0, 1));
        fields.add(new JLabel("帐号"));
        fields.add(account);
        fields.add(new JLabel("密码"));
        fields.add(password);
        JOptionPane pane = new JOptionPane(fields, JOptionPane.PLAIN_MESSAGE, JOptionPane.DEFAULT_OPTION, null, BUTTONS,
                BUTTONS[0]);
        dialog = pane.createDialog("登录其他帐号");
        dialog.setAlwaysOnTop(true);
        dialog.addWindowFocusListener(new WindowAdapter() {
            @Override
            public void windowGainedFocus(WindowEvent event) {
                account.getEditor().selectAll(); // and has the keyboard go there instead of to the button
            }
        });
        dialog.setVisible(true); // returns when the dialogue has closed

        dialog = null;
        String name = String.valueOf(account.getEditor().getItem()).trim();
        if (pane.getValue() == BUTTONS[0] && !name.isEmpty()) {
            onTyped.accept(name, new String(password.getPassword()));
        }
    }
}
