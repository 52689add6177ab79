/** The organisations that have rules, texts or a balance card of their own. */
export const BRANDS = {
  tavrin: '7812b903-8958-450b-8530-d2c68a67a30e',
  rellisk: '34b3de37-287a-494a-9d9b-16b5598d1f0d',
  brimont: 'fd128c9a-5fb3-41ec-8f34-a8a2ac37496e',
  quendal: '601e6c3f-dd1b-41f7-b1c5-0df24b24c72e',
  olvast: '53a3807d-ad8b-4176-841d-347811e0cf4f',
  dravik: 'ac239d9a-55b2-418d-a843-458fdce4f172',
  wenlow: 'ded04ee8-76ca-4e22-bed9-b014dc50fd4e',
  haskarin: '99590bf8-d519-488d-818d-92308835536a',
  zurrow: '942b4ddf-39da-47dc-a110-8d2f03d021f4',
  kelmit: '44eaa553-ca21-4031-9a9b-de77eddf1868',
  tisvane: 'e0dcc960-8f1a-4ed4-9bb4-541e37c80206',
  yarrowel: '138eb823-c159-46c6-9e17-b8edaa8e4a2d',
  sunkett: '311f0643-173c-4056-984c-bc3097dc9a9c',
  brathe: 'b8a218f9-7d71-4f3a-98b3-d4680f7f118b',
  pindrel: '56663bb0-5ebd-4d1f-9906-044c1616c30d',
  ostavy: '251c8d5c-52f2-4358-9fe3-91879e5ffc96',
  lirrentGroup: '6799966f-3d5f-430a-855d-52ef29ea1b3e',
  mordash: 'f72d8d21-bfcb-4b1f-999c-632eaa375c8e',
  celvaro: '118c4055-d93d-407f-9b22-e6f100f043cf',
  vel9: '6b90db4b-8cae-401a-9cc8-92a53aab9335',
  tomberl: 'f203a301-3f32-4f69-9ec5-524a2a2eb3fa',
  tomberlKz: '065de7fe-932c-4b06-a8ed-b4c2593b5d20',
  tomberlBy: 'e2c54c2b-6855-4a9c-ba83-475e06ac06d5',
  drunet: 'ade98ad0-6dac-4e95-af97-ec5782c114c5',
  corvath: '6b3b96c0-8a4b-4c38-8bf5-8c8b7e12b3e0',
  korvala: '64486bef-a4a7-40f8-a10a-6ad82bb22163',
  weskel: '76581b77-3f2e-4726-a4e2-cdb5a3f20172',
  pomrick: 'e4198f6f-f567-452f-92ab-d6168975628b',
  ebbling: '15af4563-beab-446a-831b-7b2f6ae591da',
  casperin: '74424099-a287-49f6-b5ce-52aab65b90f3',
  gorlund: 'c604f0f7-d862-4f78-81b7-d0112431f5b6',
  plimsey: 'bdc8295b-85f5-4811-9741-0f2accd294a3',
  nuvolt: '44a9f0d0-e1b7-4f14-8f8a-6fe66a8642f9',
  oddrin: 'd9f7129c-f973-4db4-b080-d69b8adf0c5c',
  oddrinSecond: 'e3e6e585-11c5-4958-9868-959e43b8a8d5',
  quillet: '774b49d3-afc6-4523-bb77-c5ae54269bbe',
  quilletFerrow: 'a281a79b-c4f6-47c1-99c1-dbbb180ee905',
  ulvick: 'c624dc07-fa1c-42f4-8432-e41614e36017',
  threnby: '3d3c45cc-f19f-4608-b84d-c65ddea1c8a5',
  anvessa: '993ed891-3793-4e65-a376-c95e695e014d',
  joskar: '6b3c61b8-0469-4369-8e75-559123c104c8',
  morvey: 'f2a1ec1f-a75f-4cb0-9815-b0af583605e1',
  dantry: 'b0c48611-e81f-44b5-a976-b97893426107',
  elsprow: 'f511619e-afe0-4ec3-ba5c-b9b64ead459e',
  ibbot: '532576d0-cedd-4c25-803a-91f8b800b1ad',
  rostemel: 'ec9ce588-8d72-4306-8122-b59250a2d45f',
  frovan: '23f0574a-2518-4b7c-9ae6-851cb12a4012',
  welmire: '8ccd3700-d1f2-4e22-b40b-56dbb6746e0b',
  tarrowin: 'b7d56d10-c0e3-4748-9643-05701ac3accc',
  quorrel: '353ad8db-a25b-4df6-a6c6-b2f30afaf710',
  hembly: '68603858-ac7e-4950-8bc3-6ea503051503',
  jessamor: 'e5c58330-83f7-4713-a1b8-fb70f60f5dfb',
  lowrith: 'ffdfb64f-4e6c-4daa-90e8-51a30b500eab',
  prenby: 'dcb768ec-8293-4155-989d-0dd2ed7d1a05',
  ottavel: 'c2a374ac-27cf-4cb9-ac67-ae2975a8b823',
} as const;

export type Brand = keyof typeof BRANDS;

/**
 * The café of the stand-in platform. It is none of the brands above, so it shows what every brand has.
 * @internal
 */
export const DEMO_BRAND = '50399710-e623-4e93-b6bd-1b1de8d21e46';

/** The shop category in which guests of the brand Celvaro buy deposits. */
export const CELVARO_DEPOSIT_CATEGORY = 'abfcff24-ec49-4a0b-a375-1840428f91fd';
