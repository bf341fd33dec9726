-- Nobody is in more than so many parties.
CREATE INDEX party_members_by_player ON party_members(player, since);
