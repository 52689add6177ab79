// What a brand's own profile is made of.
export { PROFILE_LOOK, type ProfileLook } from './look/profile-look';
export { PROFILE_BLOCKS, ProfileBase } from './page/profile-base';
export { AppVersionComponent } from './tiles/app-version-component';
export { BonusTileComponent } from './tiles/bonus-tile-component';
export { InviteTileComponent } from './tiles/invite-tile-component';
export { MainProfileComponent } from './tiles/main-profile-component';
export { ProfileStampsComponent } from './tiles/profile-stamps-component';
export { StatusTileComponent } from './tiles/status-tile-component';
export { TileComponent } from './tiles/tile-component';
