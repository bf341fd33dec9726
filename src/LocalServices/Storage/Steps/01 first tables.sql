-- Times are milliseconds since 1970. Tickets, device ids and tokens are stored as digests only.

CREATE TABLE players (
  id TEXT PRIMARY KEY,
  entity_id TEXT NOT NULL UNIQUE,
  name TEXT NOT NULL,
  created INTEGER NOT NULL,
  last_login INTEGER NOT NULL,
  last_seen INTEGER NOT NULL,
  days_online INTEGER NOT NULL DEFAULT 1,
  experience INTEGER NOT NULL DEFAULT 0,
  rewarded_experience INTEGER NOT NULL DEFAULT 0,
  crystals_earned INTEGER NOT NULL DEFAULT 0,
  rating REAL NOT NULL,
  battles INTEGER NOT NULL DEFAULT 0,
  wins_day INTEGER NOT NULL DEFAULT 0,
  wins INTEGER NOT NULL DEFAULT 0,
  wins_claimed INTEGER NOT NULL DEFAULT 0,
  adventure_cycle INTEGER NOT NULL DEFAULT 0,
  adventure_step INTEGER NOT NULL DEFAULT 0,
  adventure_pending INTEGER NOT NULL DEFAULT 0,
  adventure_earned INTEGER NOT NULL DEFAULT 0,
  starter_pack INTEGER NOT NULL DEFAULT 0,
  islander INTEGER NOT NULL DEFAULT 0,
  deleted INTEGER NOT NULL DEFAULT 0
) WITHOUT ROWID;

-- An account with e-mail and password. It plays as one player, once it has been bound or logged in.
CREATE TABLE accounts (
  id TEXT PRIMARY KEY,
  email TEXT NOT NULL UNIQUE COLLATE NOCASE,
  username TEXT NOT NULL UNIQUE COLLATE NOCASE,
  password TEXT NOT NULL,
  verified INTEGER NOT NULL,
  player TEXT UNIQUE REFERENCES players(id),
  referral_code TEXT NOT NULL,
  terms_version INTEGER NOT NULL,
  privacy_version INTEGER NOT NULL,
  created INTEGER NOT NULL
) WITHOUT ROWID;

CREATE TABLE guests (
  device TEXT PRIMARY KEY,
  player TEXT NOT NULL REFERENCES players(id)
) WITHOUT ROWID;

CREATE TABLE sessions (
  ticket TEXT PRIMARY KEY,
  entity_token TEXT NOT NULL,
  player TEXT REFERENCES players(id),
  account TEXT REFERENCES accounts(id),
  device TEXT NOT NULL,
  created INTEGER NOT NULL,
  replaced INTEGER NOT NULL DEFAULT 0,
  ended INTEGER
) WITHOUT ROWID;
CREATE INDEX sessions_by_player ON sessions(player);
CREATE INDEX sessions_by_account ON sessions(account);

-- Codes of the links in sent letters.
CREATE TABLE letter_codes (
  code TEXT PRIMARY KEY,
  account TEXT NOT NULL REFERENCES accounts(id),
  purpose TEXT NOT NULL,
  created INTEGER NOT NULL
) WITHOUT ROWID;

CREATE TABLE player_data (
  player TEXT NOT NULL REFERENCES players(id),
  key TEXT NOT NULL,
  value TEXT NOT NULL,
  public INTEGER NOT NULL,
  updated INTEGER NOT NULL,
  PRIMARY KEY (player, key)
) WITHOUT ROWID;

CREATE TABLE inventory (
  player TEXT NOT NULL REFERENCES players(id),
  item TEXT NOT NULL,
  stack TEXT NOT NULL,
  amount INTEGER NOT NULL CHECK (amount >= 0),
  properties TEXT,
  PRIMARY KEY (player, item, stack)
) WITHOUT ROWID;

-- Skins that a player was given since their game last asked.
CREATE TABLE new_skins (
  player TEXT NOT NULL REFERENCES players(id),
  friendly_id TEXT NOT NULL,
  PRIMARY KEY (player, friendly_id)
) WITHOUT ROWID;

CREATE TABLE purchases (
  id INTEGER PRIMARY KEY,
  player TEXT NOT NULL REFERENCES players(id),
  store TEXT NOT NULL,
  item TEXT NOT NULL,
  quantity INTEGER NOT NULL CHECK (quantity > 0),
  currency TEXT NOT NULL,
  price INTEGER NOT NULL CHECK (price >= 0),
  bought INTEGER NOT NULL
);

CREATE TABLE match_tickets (
  id TEXT PRIMARY KEY,
  queue TEXT NOT NULL,
  player TEXT NOT NULL REFERENCES players(id),
  status TEXT NOT NULL,
  attributes TEXT NOT NULL,
  match TEXT,
  created INTEGER NOT NULL,
  expires INTEGER NOT NULL
) WITHOUT ROWID;

CREATE TABLE match_servers (
  id TEXT PRIMARY KEY,
  token TEXT NOT NULL UNIQUE,
  region TEXT,
  address TEXT,
  started INTEGER NOT NULL,
  ended INTEGER
) WITHOUT ROWID;

-- Mails keep their row when the player clears them: a system mail arrives only once.
CREATE TABLE mails (
  id TEXT PRIMARY KEY,
  player TEXT NOT NULL REFERENCES players(id),
  source TEXT,
  title TEXT NOT NULL,
  subtitle TEXT NOT NULL,
  paragraph TEXT NOT NULL,
  rewards TEXT NOT NULL,
  received INTEGER NOT NULL,
  expires INTEGER,
  read INTEGER NOT NULL DEFAULT 0,
  claimed INTEGER NOT NULL DEFAULT 0,
  cleared INTEGER NOT NULL DEFAULT 0,
  UNIQUE (player, source)
) WITHOUT ROWID;
CREATE INDEX mails_by_player ON mails(player, received);

CREATE TABLE messages (
  id TEXT PRIMARY KEY,
  title TEXT NOT NULL,
  subtitle TEXT NOT NULL,
  paragraph TEXT NOT NULL,
  rewards TEXT NOT NULL,
  segment TEXT,
  players TEXT NOT NULL,
  created INTEGER NOT NULL,
  published INTEGER
) WITHOUT ROWID;

CREATE TABLE friends (
  player TEXT NOT NULL REFERENCES players(id),
  friend TEXT NOT NULL REFERENCES players(id),
  since INTEGER NOT NULL,
  PRIMARY KEY (player, friend)
) WITHOUT ROWID;

-- Islanders answer by themselves, at the time in "answers".
CREATE TABLE friend_requests (
  sender TEXT NOT NULL REFERENCES players(id),
  receiver TEXT NOT NULL REFERENCES players(id),
  sent INTEGER NOT NULL,
  answers INTEGER,
  PRIMARY KEY (sender, receiver)
) WITHOUT ROWID;
CREATE INDEX friend_requests_by_receiver ON friend_requests(receiver);

CREATE TABLE notices (
  player TEXT NOT NULL REFERENCES players(id),
  type TEXT NOT NULL,
  updated INTEGER NOT NULL,
  PRIMARY KEY (player, type)
) WITHOUT ROWID;

CREATE TABLE party_invites (
  party TEXT NOT NULL,
  player TEXT NOT NULL REFERENCES players(id),
  invited_by TEXT NOT NULL REFERENCES players(id),
  type TEXT NOT NULL,
  created INTEGER NOT NULL,
  expires INTEGER NOT NULL,
  PRIMARY KEY (player, party)
) WITHOUT ROWID;

CREATE TABLE seasons (
  counter INTEGER PRIMARY KEY,
  name TEXT NOT NULL,
  starts INTEGER NOT NULL,
  ends INTEGER NOT NULL,
  claim_starts INTEGER NOT NULL,
  claim_ends INTEGER NOT NULL,
  comments TEXT NOT NULL,
  ranks TEXT NOT NULL,
  leaderboard TEXT NOT NULL,
  islanders_moved INTEGER NOT NULL DEFAULT 0,
  closed INTEGER NOT NULL DEFAULT 0
);

CREATE TABLE season_players (
  season INTEGER NOT NULL REFERENCES seasons(counter),
  player TEXT NOT NULL REFERENCES players(id),
  points INTEGER NOT NULL,
  best_points INTEGER NOT NULL,
  crystals INTEGER NOT NULL DEFAULT 0,
  battles INTEGER NOT NULL DEFAULT 0,
  wins INTEGER NOT NULL DEFAULT 0,
  PRIMARY KEY (season, player)
) WITHOUT ROWID;
CREATE INDEX season_players_by_points ON season_players(season, points DESC, player);
CREATE INDEX season_players_by_player ON season_players(player);

CREATE TABLE buddy_use (
  player TEXT NOT NULL REFERENCES players(id),
  buddy TEXT NOT NULL,
  battles INTEGER NOT NULL,
  PRIMARY KEY (player, buddy)
) WITHOUT ROWID;

CREATE TABLE battles (
  id TEXT PRIMARY KEY,
  server TEXT NOT NULL,
  players TEXT NOT NULL,
  started INTEGER,
  settled INTEGER,
  rewards TEXT
) WITHOUT ROWID;

CREATE TABLE tutorial_claims (
  player TEXT NOT NULL REFERENCES players(id),
  type TEXT NOT NULL,
  part TEXT NOT NULL,
  PRIMARY KEY (player, type, part)
) WITHOUT ROWID;

-- The sister game's buddies, which roam on its land cells.
CREATE TABLE roaming_buddies (
  id TEXT PRIMARY KEY,
  owner TEXT REFERENCES players(id),
  growth INTEGER NOT NULL,
  energy INTEGER NOT NULL,
  fullness REAL NOT NULL
) WITHOUT ROWID;
CREATE INDEX roaming_buddies_by_owner ON roaming_buddies(owner);
