import {
  afterRenderEffect,
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  effect,
  ElementRef,
  inject,
  input,
  type OnInit,
  output,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { isFound, typedPlace } from '../../core/search';
import { VarTextPipe } from '../../core/texts';
import { type City, DropdownCityStateService } from './dropdown-city-state-service';

/** A tap on a city takes the focus from the field before it reaches the list. */
const HIDE_AFTER_MS = 500;

let count = 0;

/**
 * The buyer's city: what is typed narrows the list. A choice from it counts, and a city's whole name; the field never
 * goes on showing a text that doesn't.
 */
@Component({
  selector: 'app-dropdown-city',
  imports: [VarTextPipe],
  templateUrl: './dropdown-city-component.html',
  styleUrl: './dropdown-city-component.css',
  providers: [DropdownCityStateService],
  host: {
    '[class]': 'classHost()',
    '[class.entry]': 'isNeedIonItem()',
    '[class.read-only]': 'canChangeCity() === false',
    '[hidden]': '!isShown()',
  },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DropdownCityComponent implements OnInit {
  readonly cityId = input<string | null>();
  /** False for the bare field, which always shows. */
  readonly isNeedIonItem = input(true);
  readonly cityIsEnabled = input<boolean>();
  readonly cityIsRequired = input<boolean>();
  readonly canChangeCity = input<boolean>();
  readonly classHost = input('');
  readonly inputPlaceholder = input('');
  readonly classComponent = input('info-item personal-info__item');
  readonly classLabel = input('info-label personal-info__label');
  readonly classInput = input('personal-info__value');
  /** The given id at the start, before and after the list has come; then every choice. */
  readonly cityIdSelected = output<string | null | undefined>();

  private readonly state = inject(DropdownCityStateService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  protected readonly isShown = computed(() => !this.isNeedIonItem() || !!this.cityIsEnabled());
  protected readonly cityName = signal('');
  protected readonly cityList = signal<City[]>([]);
  protected readonly isShowCityList = signal(false);
  /** The match that the arrow keys have reached. */
  protected readonly marked = signal(-1);
  protected readonly listId = `cities-${count++}`;
  private readonly list = viewChild<ElementRef<HTMLElement>>('list');
  private chosenId?: string | null;
  private hideTimer?: ReturnType<typeof setTimeout>;
  /** Whether the list is here, or on its way. */
  private isAsked = false;

  constructor() {
    effect(() => {
      if (this.cityId()) untracked(() => this.tellCity());
    });
    // The list may open below the edge of the screen.
    afterRenderEffect(() => {
      if (this.isShowCityList() && this.cityList()) {
        this.list()?.nativeElement.scrollIntoView({ block: 'nearest' });
      }
    });
    this.destroyRef.onDestroy(() => clearTimeout(this.hideTimer));
  }

  ngOnInit(): void {
    void this.load();
  }

  /** A list that has not come is asked for again when the guest opens the field or begins to type. */
  protected async load(): Promise<void> {
    if (this.isAsked) return;
    this.isAsked = true;
    try {
      await this.state.fetchCityList(this.destroyRef);
    } catch (failure) {
      this.isAsked = false;
      if (!this.host.matches(':focus-within')) this.settle();
      return console.warn(failure); // it is shown
    }
    const typedMeanwhile = this.cityName();
    this.tellCity();
    if (!typedMeanwhile) return;
    this.search(typedMeanwhile);
    if (this.host.matches(':focus-within')) return;
    this.isShowCityList.set(false);
    this.settle();
  }

  protected search(text: string): void {
    clearTimeout(this.hideTimer);
    if (!this.cityName()) void this.load();
    this.cityName.set(text);
    this.cityList.set(this.state.cityList.filter(({ name }) => isFound(name, typedPlace(text))));
    this.isShowCityList.set(this.cityList().length > 0);
    this.marked.set(-1);
  }

  protected choose(city: City): void {
    this.isShowCityList.set(false);
    this.take(city);
  }

  protected leave(): void {
    this.settle(); // at once: the next tap may be the one that saves
    this.hideTimer = setTimeout(() => this.isShowCityList.set(false), HIDE_AFTER_MS);
  }

  protected onKey(event: KeyboardEvent): void {
    if (event.key === 'Enter' && this.marked() < 0) this.settle(); // it may send the form
    if (!this.isShowCityList()) return;
    const step = { ArrowDown: 1, ArrowUp: -1 }[event.key];
    const { length } = this.cityList();
    if (step) this.marked.update((marked) => (Math.max(marked, step > 0 ? -1 : 0) + step + length) % length);
    else if (event.key === 'Enter' && this.marked() >= 0) this.choose(this.cityList()[this.marked()]);
    else if (event.key === 'Escape') this.isShowCityList.set(false);
    else return;
    event.preventDefault();
    event.stopPropagation(); // Escape closes the list, not the sheet around it
  }

  private take({ id, name }: City): void {
    this.chosenId = id;
    this.cityName.set(name);
    this.cityIdSelected.emit(id);
  }

  private settle(): void {
    const { cityList } = this.state;
    if (!cityList.length && this.isAsked) return; // nobody can tell yet
    const typed = typedPlace(this.cityName());
    const chosen = cityList.find(({ id }) => id === this.chosenId);
    const named = cityList.filter(({ name }) => typed && typedPlace(name) === typed);
    if (named.length === 1 && named[0] !== chosen) this.take(named[0]);
    else this.cityName.set(chosen?.name ?? '');
  }

  private tellCity(): void {
    const id = this.cityId();
    this.chosenId = id;
    this.cityName.set(this.state.cityList.find((city) => city.id === id)?.name ?? '');
    this.cityIdSelected.emit(id);
  }
}
