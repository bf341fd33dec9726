-- A glimpse shows an account to the game, so that it can be bound or signed in to. It lets nobody play.
ALTER TABLE sessions ADD COLUMN glimpse INTEGER NOT NULL DEFAULT 0;

-- Ids that a game made up and keeps as a secret, to find its player again.
CREATE TABLE custom_ids (
  id TEXT PRIMARY KEY,
  player TEXT NOT NULL REFERENCES players(id),
  linked INTEGER NOT NULL
) WITHOUT ROWID;
CREATE INDEX custom_ids_by_player ON custom_ids(player);

-- Who may invite to a party: who began it, and everybody who was invited.
CREATE TABLE party_members (
  party TEXT NOT NULL,
  player TEXT NOT NULL REFERENCES players(id),
  since INTEGER NOT NULL,
  PRIMARY KEY (party, player)
) WITHOUT ROWID;
CREATE INDEX party_members_by_age ON party_members(since);

CREATE INDEX players_by_name ON players(name COLLATE NOCASE);
