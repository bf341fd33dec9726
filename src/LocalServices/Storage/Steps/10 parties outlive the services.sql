CREATE TABLE parties (code TEXT PRIMARY KEY, build TEXT NOT NULL, note TEXT NOT NULL) WITHOUT ROWID;

-- Beside a name, the same one in older signs was free.
UPDATE players SET look = look_of(name);
UPDATE accounts SET look = look_of(username);
