import { type EnvironmentProviders, type OutputRef, type Provider, type Type } from '@angular/core';
import { type ComponentFixture, TestBed } from '@angular/core/testing';
import { ActivatedRoute, convertToParamMap, provideRouter } from '@angular/router';
import { provideKit } from '../app/core/kit';
import { of } from 'rxjs';

export interface RenderOptions {
  inputs?: Record<string, unknown>;
  /** What the outputs emit, from the first check on. */
  listen?: Record<string, (value: never) => void>;
  /** Route parameters, such as the 5 of "#/content-item/5". */
  params?: Record<string, string>;
  query?: Record<string, string>;
  /** What resolvers put into the route. */
  data?: Record<string, unknown>;
  providers?: (Provider | EnvironmentProviders)[];
}

/** Draws a page or a control as the app would, with its route's parameters in place. */
export function renderPage<T>(component: Type<T>, options: RenderOptions = {}): ComponentFixture<T> {
  const { params = {}, query = {}, data = {} } = options;
  const snapshot = {
    params,
    queryParams: query,
    data,
    paramMap: convertToParamMap(params),
    queryParamMap: convertToParamMap(query),
  };
  const route = {
    snapshot,
    params: of(params),
    queryParams: of(query),
    data: of(data),
    paramMap: of(snapshot.paramMap),
    queryParamMap: of(snapshot.queryParamMap),
  };
  TestBed.configureTestingModule({
    providers: [
      provideKit(),
      provideRouter([]),
      { provide: ActivatedRoute, useValue: route },
      ...(options.providers ?? []),
    ],
  });
  const fixture = TestBed.createComponent(component);
  for (const [name, value] of Object.entries(options.inputs ?? {}))
    fixture.componentRef.setInput(name, value);
  for (const [name, listener] of Object.entries(options.listen ?? {}))
    (fixture.componentInstance as Record<string, OutputRef<never>>)[name].subscribe(listener);
  fixture.detectChanges();
  return fixture;
}
