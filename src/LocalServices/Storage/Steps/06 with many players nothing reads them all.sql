-- Whoever signs in meets a few islanders.
CREATE INDEX players_of_the_island ON players(islander) WHERE islander = 1;

-- Guests who did nothing, by how long they have been away.
CREATE INDEX players_who_passed_by ON players(last_login) WHERE islander = 0 AND deleted = 0 AND battles = 0 AND experience = 0 AND adventure_step = 0;

-- A search looks at all names, but at nothing else.
DROP INDEX players_by_name;
CREATE INDEX players_by_name ON players(name COLLATE NOCASE, deleted);

-- What goes with a player or an account is found from there.
CREATE INDEX guests_by_player ON guests(player);
CREATE INDEX friends_by_friend ON friends(friend);
CREATE INDEX party_invites_by_sender ON party_invites(invited_by);
CREATE INDEX party_invites_by_party ON party_invites(party);
CREATE INDEX letter_codes_by_account ON letter_codes(account);
