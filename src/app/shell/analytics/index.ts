export { MetricaIdDirective } from './metrica-id-directive';
export { MetricaService } from './metrica-service';
