CREATE TABLE parties (code TEXT PRIMARY KEY, build TEXT NOT NULL, note TEXT NOT NULL) WITHOUT ROWID;

-- Beside a name, the same one in older signs was free.
UPDATE players SET look = look_of(name);
UPDATE accounts SET look = look_of(username);

-- Programs make thousands of guests who are heard of once. So often a player's game was heard of, twice a minute at most.
ALTER TABLE players ADD COLUMN half_minutes INTEGER NOT NULL DEFAULT 0;
