-- Beside a name, the same one with a dot was free.
UPDATE players SET look = look_of(name);
UPDATE accounts SET look = look_of(username);
