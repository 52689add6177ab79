import type { SocialTaskService } from './social-task-service';

/** Texts are named by their keys under "socialEarnBonusPage". */
interface Step {
  text: string;
  button?: { label: string; run: () => Promise<void>; isEnabled: boolean };
  /** The text that follows a picture of the network's own button. */
  afterLike?: string;
}

interface Instruction {
  /** Follows the number of bonuses. */
  heading: string;
  steps: Step[];
}

type Run = () => Promise<void>;

const step = (text: string, label: string, run: Run, isEnabled = true): Step => ({
  text,
  button: { label, run, isEnabled },
});
const logIn = (run: Run, isLoggedIn: boolean) => step('loginToProfileTitle', 'loginLabel', run, !isLoggedIn);
const openPage = (run: Run, isEnabled = true) => step('openOurPageTitle', 'openOurPageLabel', run, isEnabled);

/** What the guest has to do, by the task's type and network. */
export function instructions(tasks: SocialTaskService): Record<string, Instruction | undefined> {
  const inVk = !!tasks.vkToken();
  const inOd = !!tasks.odToken();
  const vkLogin = logIn(() => tasks.authVk(), inVk);
  const odLogin = logIn(() => tasks.authOd(), inOd);
  const joinGroup = (login: Step, isLoggedIn: boolean, offer: string, claim: Run): Instruction => ({
    heading: 'bonusesPerJoinGroupLabel',
    steps: [
      login,
      openPage(() => tasks.openGroup(), isLoggedIn),
      { text: 'joinGroupTitle' },
      step(offer, 'getBonusLabel', claim, isLoggedIn),
    ],
  });
  const post = (...steps: Step[]): Instruction => ({ heading: 'bonusesPerPostLabel', steps });

  return {
    'group vkontakte': joinGroup(vkLogin, inVk, 'vk.groupOffer', () => tasks.checkGroupJoinVk()),
    'group odnoklassniki': joinGroup(odLogin, inOd, 'ok.groupOffer', () => tasks.checkGroupJoinOd()),
    'group facebook': {
      heading: 'bonusesPerLikeOurPageLabel',
      steps: [openPage(() => tasks.openGroupFb()), { text: 'likeOurPageTitle', afterLike: 'fb.groupOffer' }],
    },
    'post vkontakte': post(
      vkLogin,
      step('vk.postOffer', 'makePostLabel', () => tasks.postVk(), inVk),
    ),
    'post odnoklassniki': post(
      odLogin,
      step('ok.postOfferTitle', 'makePostLabel', () => tasks.postOd(), inOd),
      step('ok.postOfferDescription', 'getBonusLabel', () => tasks.checkOdPost(), inOd),
    ),
    'post facebook': post(step('fb.postOffer', 'makePostLabel', () => tasks.postFb())),
    'post instagram': { heading: 'bonusesPerPhotoLabel', steps: [] },
  };
}
