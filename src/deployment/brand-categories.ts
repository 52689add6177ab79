// Ids of categories that a brand's own screens open by name. They stand apart from the brands, because only screens
// that are fetched later need them.

/** A content item of a brand's menu that opens a further category in place of its text. */
interface SubMenuEntry {
  /** The content item in the menu's category. */
  readonly from: string;
  /** The category that it opens. */
  readonly to: string;
}

interface BonusContent {
  readonly idMenu: string;
  readonly idSubMenu: Readonly<Record<string, SubMenuEntry>>;
}

export const celvaroBonusContent = {
  idMenu: '4a3b7850-a0ea-4285-bbfd-1b6c8effec5d',
  idSubMenu: {
    bar: { from: '6d0ca6d0-2a55-494c-9a74-09523c073666', to: 'a8ba1447-a0d5-4a9b-ae1c-b56e4847ffd2' },
    food: { from: '9fab1fdf-1922-401e-b0a4-33ebc16f569f', to: '95c0b469-30c1-4c2a-a57c-283264f70f0e' },
    drinks: { from: '148da816-cfca-47fb-8ed4-accc31541b67', to: '678b5c22-1288-495e-beb8-25418b8e95f8' },
    desserts: { from: '0195de21-dd49-426d-960e-24f16a85ce65', to: '95499d76-8b45-48a6-a8dd-74ffdd557a2a' },
    wine: { from: '67d5c0d6-53b0-4c0a-8031-069a57a0ef69', to: '6b98c4fa-7be7-424e-81d9-91c7f3bbd4e4' },
    hookah: { from: 'daefb4a5-b223-44ac-a09d-e33634c5c706', to: 'ce90f9cf-15fc-444a-a2b1-8e2e72529e1b' },
  },
} as const satisfies BonusContent;

export const vel9BonusContent = {
  idMenu: 'd7977405-523a-4e0d-9b6b-870066220776',
  idSubMenu: {
    profession_1: {
      from: '8a47e333-780a-4368-88c2-ca7d1b78bc48',
      to: 'b3293844-5bd8-4418-9586-4885af2a8053',
    },
    profession_2: {
      from: 'e1f5bb90-2b01-4410-89d8-e162a3c698fa',
      to: '8061829d-778d-4f4a-a923-894ca04d4d7e',
    },
    profession_3: {
      from: 'd5a6afa8-9384-426b-a4d6-91b490d06074',
      to: '1b4f3947-ee18-47ec-8fa7-cd778334c201',
    },
    profession_4: {
      from: '77d7b6c8-615e-44af-b869-3c9b2395adbf',
      to: 'f5d3b34e-e0f4-4d5d-a0fe-089d82d88afa',
    },
    profession_5: {
      from: 'd96fd746-74d2-496d-9dbb-904d8784e26c',
      to: '95f5e1ce-a9c7-4d86-9490-9d5636411421',
    },
    profession_6: {
      from: 'b5f12798-e93a-42da-b42c-c58017051897',
      to: '5aa3c32f-b228-460a-88d3-5f5adec0cfb0',
    },
    profession_7: {
      from: '87e76cea-a691-497b-9421-e4e32cefb15f',
      to: '8d64e14d-8132-4684-aead-68e2eee930a9',
    },
    profession_8: {
      from: '7593a2aa-25dc-4291-b0e7-8457d2cc5ebc',
      to: '7acb2528-7b44-4353-84f3-4953261caef3',
    },
    profession_9: {
      from: '4970598c-bb17-4e90-b118-1bc22356236f',
      to: 'af502607-d143-40d7-8795-58a749d0b676',
    },
    profession_10: {
      from: 'b6152718-14ef-431e-b60b-87ee16533853',
      to: '681ed1ba-269e-40d2-9b46-12da724ffaf5',
    },
    profession_11: {
      from: '3392992f-618a-4feb-8184-b51241c16d92',
      to: '9d351a2b-57ee-4826-8a5c-9a2585e9c029',
    },
    profession_12: {
      from: 'd5304b93-aa1c-4116-af3d-c09dc4ddef0a',
      to: '786b3778-5857-4427-9487-5442e905ec2b',
    },
    profession_13: {
      from: '98120b12-8958-4fba-9f58-c80c2b9eb64c',
      to: 'f64aa381-459e-4587-aaa0-e0d7475f58c0',
    },
    profession_14: {
      from: 'ebbf2e9b-d5f7-4b41-baee-67785f33411f',
      to: 'b14c2ce4-075e-43fb-914f-e320bbc63f20',
    },
    profession_15: {
      from: '2aaa73ca-cddb-4df7-ad54-27b10e473af3',
      to: '6710caa7-a630-404a-8b02-5ebd9a1bd746',
    },
    profession_16: {
      from: '8ab5705b-ba42-48cf-b821-1490deeb1fac',
      to: '6dc77329-b014-492f-ae2b-f9b87446422f',
    },
    profession_17: {
      from: 'e03f2937-c45f-42d4-a147-ace510cf5022',
      to: 'dfc5c99f-1941-410c-8c60-9df29c0291ab',
    },
    profession_18: {
      from: '68bb0f74-852e-4746-be0d-e8e10bf6a78b',
      to: 'd0760234-7e08-450f-84ad-d24c6e83765d',
    },
  },
} as const satisfies BonusContent;

export const pindrelBonusContent = { idMenu: 'aefaca09-bfe4-4a8a-bef8-ec951ba77606' } as const;

/** Further content categories that are shown as a grid, whatever the brand. */
export const GRID_CATEGORIES: readonly string[] = [
  'b1aeb79d-383a-410f-b3ea-b4b564aba519',
  'f5327c91-da73-4442-99ac-574ebd1008bf',
];
